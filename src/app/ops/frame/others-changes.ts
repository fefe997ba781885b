import type { AbstractControl, FormGroup } from '@angular/forms';
import { rowOf, showField } from '../../shared/rows/show-field';

type Values = Readonly<Record<string, unknown>>;

/**
 * Says at the fields what somebody else has changed since the form was filled in: `before` and `now` are the
 * record's values by the names of the fields. The form itself stays as the user sees it, and can be sent so.
 */
export function tellOthersChanges(form: FormGroup, before: object, now: object): void {
  const [earlier, later] = [before, now] as Values[];
  const changed = Object.entries(form.controls).filter(([name, control]) => {
    const isNews = textOf(later[name]) !== textOf(earlier[name]);
    return isNews && rowOf.get(control)?.isConnected;
  });
  for (const [name, control] of changed) {
    const value = textOf(later[name]);
    const explain = value && isPlain(control) ? `他人已改为“${value}”` : '他人已修改';
    control.setErrors({ rule: true, explain });
    control.markAsTouched();
  }
  // While the user is typing, the form doesn't scroll away.
  const isTyping = !!document.querySelector(':is(input, textarea):focus');
  if (changed.length && !isTyping) showField(changed[0][1]);
}

function textOf(value: unknown): string {
  return value == null ? '' : `${value as string}`;
}

/** Whether the row shows the value itself, and not the name behind a code. */
function isPlain(control: AbstractControl<unknown>): boolean {
  const row = rowOf.get(control);
  if (row?.querySelector('input, textarea') || row?.localName === 'app-date-time-row') return true;
  const value = textOf(control.value);
  return !!value && !!row?.textContent.includes(value);
}
