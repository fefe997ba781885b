import {
  type AbstractControl,
  FormControl,
  type FormGroup,
  type ValidatorFn,
} from '@angular/forms';
import { FormValidators } from './form-validators';

// The fields of filters and of the long forms about work orders: empty ones hold null, as the server wants
// them. Other forms are made by a `NonNullableFormBuilder`.

export function text(...checks: ValidatorFn[]) {
  return new FormControl<string | null>(null, checks);
}

/** Holds the code or the whole record that was chosen. */
export function choice<Choice>(...checks: ValidatorFn[]) {
  return new FormControl<Choice | null>(null, checks);
}

/** Checks the name of a chosen record, since the user may have typed it. */
export function named<Choice>(nameOf: (choice: Choice) => string | undefined, check: ValidatorFn) {
  return ({ value }: { value: Choice | null }) => check(new FormControl(value && nameOf(value)));
}

/** Numbers of machines and models always hold a letter or a digit. */
export function coded<Value>(explain: string, numbersIn: (value: Value) => string[]): ValidatorFn {
  return ({ value }) =>
    value && !numbersIn(value).every((one) => /[a-z0-9]/i.test(one))
      ? { coded: true, explain }
      : null;
}

/** A check that counts only under a condition. */
export function when(isSo: (control: AbstractControl) => boolean, check: ValidatorFn): ValidatorFn {
  return (control) => (isSo(control) ? check(control) : null);
}

export function requiredWhen(isSo: () => boolean, label: string): ValidatorFn {
  return when(isSo, FormValidators.required(label));
}

/** Runs the checks of all fields again, after what they depend on has changed. */
export function checkAgain(form: FormGroup): void {
  for (const control of Object.values(form.controls)) control.updateValueAndValidity();
}
