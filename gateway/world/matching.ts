import type { Session } from '../session.ts';

/** What one field of a query asks of a record. */
export type Test<Row> = (row: Row, value: string, session: Session) => boolean;

/** Whether a record has all that a query asks for; absent and empty fields ask nothing. */
export function matching<Row, Query extends object>(
  tests: Record<keyof Query, Test<Row>>,
  query: Partial<Query>,
  session: Session,
): (row: Row) => boolean {
  const wanted = Object.entries<Test<Row>>(tests).flatMap(([name, test]) => {
    const value = String(query[name as keyof Query] ?? '');
    return value ? [(row: Row) => test(row, value, session)] : [];
  });
  return (row) => wanted.every((test) => test(row));
}

/** Whether a text holds what was searched: people copy blanks with it, and type small letters. */
export function contains(text = '', searched?: string | null): boolean {
  return text.toUpperCase().includes((searched ?? '').trim().toUpperCase());
}

/** Whether a code is in a list of codes that are joined by commas. */
export function isIn(list: string, code?: string | number): boolean {
  return list.split(',').includes(String(code));
}
