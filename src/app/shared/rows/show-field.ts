import type { AbstractControl, FormGroup } from '@angular/forms';
import { isShown } from '../../core/pages/leave-page';

/** The row of each field. */
export const rowOf = new WeakMap<AbstractControl, HTMLElement>();

/** Brings a field into view, and marks it when it fails. */
export function showField(control: AbstractControl): void {
  control.markAsTouched();
  rowOf.get(control)?.scrollIntoView({ block: 'center', behavior: 'smooth' });
}

/** Whether the form is on the page in front; also true when it has no rows. */
export function isInView({ controls }: FormGroup): boolean {
  const rows = Object.values(controls).flatMap((control) => rowOf.get(control) ?? []);
  return !rows.length || rows.some(isShown);
}
