import type { AbstractControl, FormGroup } from '@angular/forms';
import { isShown } from '../../core/pages/leave-page';

/** Where the fields of all forms stand. */
export const rowOf = new WeakMap<AbstractControl, HTMLElement>();

/** Brings a field into view, and marks it when it fails. */
export function showField(control: AbstractControl): void {
  control.markAsTouched();
  rowOf.get(control)?.scrollIntoView({ block: 'center', behavior: 'smooth' });
}

/** Whether the user is still at the form, as far as its rows tell. */
export function isInView({ controls }: FormGroup): boolean {
  const rows = Object.values(controls).flatMap((control) => rowOf.get(control) ?? []);
  return !rows.length || rows.some(isShown);
}
