import { computed, type Signal } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { live } from '../../core/forms/live';
import type { Option } from './option';

/** The names of all options so far, by their row's label and their value. */
const names = new Map<string, string>();

/**
 * The options of a row. If the row holds a value that its list doesn't have, say since the list has changed,
 * the value still counts, and is offered by the name that it had before.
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
    // While the list is on its way, the user would only read a code.
    if (!name && !listed.length) return listed;
    return [...listed, { value, label: name ?? `${value}` }];
  });
}
