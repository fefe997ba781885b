import type { Option } from '../../shared/rows/option';

/** Texts by their codes, as the server sends what can be chosen. */
export type TextMap = Record<string, string>;

/** In the order of the codes, which are compared as texts. */
export function optionsOf(map?: TextMap | null): Option<string>[] {
  return Object.entries(map ?? {})
    .map(([value, label]) => ({ value, label }))
    .sort((one, other) => (one.value < other.value ? -1 : 1));
}
