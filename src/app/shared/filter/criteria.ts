import type { SameNames } from '../../core/forms/same-names';
import type { Chip } from './chips-row';

/**
 * What a list is asked for by the fields of its filter, in the place of whatever it was narrowed to
 * before. A field that the query doesn't know doesn't compile.
 */
export function criteriaOf<Query, Fields extends SameNames<Query, Fields>>(fields: Fields): Query {
  const entries = Object.entries(fields).map(([name, value]) => [name, value ?? undefined]);
  return Object.fromEntries(entries) as Query;
}

/** The chosen chips as the server is asked for them. */
export function codesOf(chips: readonly Chip[]): string {
  return chips.map(({ code }) => code).join();
}
