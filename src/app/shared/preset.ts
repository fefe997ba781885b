import type { FormControl, FormGroup } from '@angular/forms';

/** Fills a field with what is known by now, unless the user has entered something himself. */
export function preset<Value>(control: FormControl<Value>, value: Value): void {
  if (control.pristine) control.setValue(value);
}

/**
 * Fills the fields for which a record holds a value by their names. `before`: what an earlier call
 * gave; whatever the user has changed since stays.
 */
export function fillIn(form: FormGroup, record: object, before?: object): object {
  const held: object = form.getRawValue();
  const isUntouched = (name: string) =>
    !before || Reflect.get(held, name) === Reflect.get(before, name);
  const known = Object.fromEntries(
    Object.entries(record).filter(([name, value]) => value != null && isUntouched(name)),
  );
  form.patchValue(known);
  return { ...(before ?? held), ...known };
}
