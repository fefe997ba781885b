import { computed, type Signal } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { live } from '../../core/forms/live';
import type { Option } from './option';

/** What the choices of all rows were called, by the rows' labels and their values. */
const names = new Map<string, string>();

/**
 * What there is to choose from in a row. A value that the list doesn't hold, since another one has taken
 * its place, say, counts all the same: it stays in sight among the others, as it was called before.
 */
export function choicesOf<Value>(row: {
  label: () => string;
  control: () => FormControl<Value | null>;
  options: () => readonly Option<Value>[] | undefined;
}): Signal<readonly Option<Value>[]> {
  return computed(() => {
    const listed = row.options() ?? [];
    const { value } = live(row.control());
    const keyOf = (one: Value) => `${row.label()} ${one}`;
    for (const option of listed) names.set(keyOf(option.value), option.label);
    if (value == null || value === '' || listed.some((option) => option.value === value)) {
      return listed;
    }
    const name = names.get(keyOf(value));
    // While the list is on its way, a bare code would tell nobody anything.
    if (!name && !listed.length) return listed;
    return [...listed, { value, label: name ?? `${value}` }];
  });
}
