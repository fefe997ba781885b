import type { FormControl } from '@angular/forms';

/** Fills a field with what is known by now, unless the user has entered something himself. */
export function preset<Value>(control: FormControl<Value>, value: Value): void {
  if (control.pristine) control.setValue(value);
}
