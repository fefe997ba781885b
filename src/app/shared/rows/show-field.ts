import type { AbstractControl } from '@angular/forms';

/** Where the fields of all forms stand. */
export const rowOf = new WeakMap<AbstractControl, HTMLElement>();

/** Brings a field into view, and marks it when it fails. */
export function showField(control: AbstractControl): void {
  control.markAsTouched();
  rowOf.get(control)?.scrollIntoView({ block: 'center', behavior: 'smooth' });
}
