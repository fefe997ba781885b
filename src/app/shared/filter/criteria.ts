type Criteria<Query, Fields> = {
  [Name in keyof Fields]: Name extends keyof Query ? Query[Name] | null : never;
};

/**
 * What a list is asked for by the fields of its filter, in the place of whatever it was narrowed to
 * before. A field whose name the query doesn't know doesn't compile.
 */
export function criteriaOf<Query, Fields extends Criteria<Query, Fields>>(fields: Fields): Query {
  const entries = Object.entries(fields).map(([name, value]) => [name, value ?? undefined]);
  return Object.fromEntries(entries) as Query;
}
