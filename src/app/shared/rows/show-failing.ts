import type { AbstractControl, FormGroup } from '@angular/forms';
import { FormValidators } from '../../core/form-validators';

/** Where the fields of all forms stand. */
export const rowOf = new WeakMap<AbstractControl, HTMLElement>();

/** Brings the first field that fails into view, and marks it. */
export function showFailing(form: FormGroup): void {
  const control = FormValidators.firstFailing(form);
  if (control) showField(control);
}

/** Brings a field into view, and marks it when it fails. */
export function showField(control: AbstractControl): void {
  control.markAsTouched();
  rowOf.get(control)?.scrollIntoView({ block: 'center', behavior: 'smooth' });
}
