import type { FormControl, FormGroup } from '@angular/forms';

/** Fills a field with what is known by now, unless the user has entered something himself. */
export function preset<Value>(control: FormControl<Value>, value: Value): void {
  if (control.pristine) control.setValue(value);
}

/** Fills the fields for which a record holds a value by their names; whatever the user has entered stays. */
export function fillIn(form: FormGroup, record: object): void {
  const known = Object.entries(record).filter(
    ([name, value]) => value != null && form.get(name)?.pristine,
  );
  form.patchValue(Object.fromEntries(known));
}
