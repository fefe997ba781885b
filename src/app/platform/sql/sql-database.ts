import { Capacitor } from '@capacitor/core';

export type SqlValue = string | number | null;

/** A database that outlives the app. Each statement takes its values at its question marks. */
export interface SqlDatabase {
  query(statement: string, values: SqlValue[]): Promise<object[]>;
  /** Changes rows, all of them or none; gives how many. */
  run(statement: string, values: SqlValue[]): Promise<number>;
  close(): Promise<void>;
}

/** Opens the database, an empty one when there is none of the name. */
export async function openSqlDatabase(name: string): Promise<SqlDatabase> {
  const { open } = await (Capacitor.isNativePlatform()
    ? import('./phone-database')
    : import('./browser-database'));
  return open(name);
}
