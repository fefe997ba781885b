import type { SameNames } from '../../core/forms/same-names';
import type { Chip } from './chips-row';

/**
 * The query that the fields of a filter make. Empty fields are in it as undefined, to replace what the list
 * was narrowed to before. It only compiles when the query has each of the fields.
 */
export function criteriaOf<Query, Fields extends SameNames<Query, Fields>>(fields: Fields): Query {
  const entries = Object.entries(fields).map(([name, value]) => [name, value ?? undefined]);
  return Object.fromEntries(entries) as Query;
}

/** The codes of the chosen chips, as the server wants them. */
export function codesOf(chips: readonly Chip[]): string {
  return chips.map(({ code }) => code).join();
}
