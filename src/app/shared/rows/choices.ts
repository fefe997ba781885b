import { linkedSignal, type Signal } from '@angular/core';
import type { Option } from './select-row';

/**
 * What there is to choose from in a row. A value that the list doesn't hold, since another one has taken
 * its place, say, counts all the same: it stays in sight among the others, as it was called before.
 */
export function choicesOf<Value>(
  options: () => readonly Option<Value>[],
  value: () => Value | null,
): Signal<readonly Option<Value>[]> {
  return linkedSignal<[readonly Option<Value>[], Value | null], readonly Option<Value>[]>({
    source: () => [options(), value()],
    computation: ([listed, present], before) => {
      const isPresent = (option: Option<Value>) => option.value === present;
      if (present == null || present === '' || listed.some(isPresent)) return listed;
      const known = before?.value.find(isPresent);
      if (known) return [...listed, known];
      // While the list is on its way, a bare code would tell nobody anything.
      return listed.length ? [...listed, { value: present, label: `${present}` }] : listed;
    },
  });
}
