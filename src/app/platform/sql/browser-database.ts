import sqlScript from 'sql.js/dist/sql-wasm.js' with { loader: 'file' };
import sqlProgram from 'sql.js/dist/sql-wasm.wasm' with { loader: 'file' };
import { keyValueStore } from '../key-value-store';
import { loadScript } from '../script';
import type { SqlDatabase, SqlValue } from './sql-database';

/** What is used of the SQL library. */
interface SqlLibrary {
  Database: new (content?: Uint8Array) => {
    prepare(statement: string, values: SqlValue[]): Statement;
    run(statement: string, values: SqlValue[]): void;
    getRowsModified(): number;
    export(): Uint8Array;
    close(): void;
  };
}

interface Statement {
  step(): boolean;
  getAsObject(): object;
  free(): void;
}

declare const initSqlJs: (options: { locateFile: () => string }) => Promise<SqlLibrary>;

/** The database lives in the memory, and is stored as a whole after each change. */
export async function open(name: string): Promise<SqlDatabase> {
  await loadScript(sqlScript);
  const { Database } = await initSqlJs({ locateFile: () => sqlProgram });
  const database = new Database(await keyValueStore.get<Uint8Array>(name));
  return {
    query: async (text, values) => {
      const statement = database.prepare(text, values);
      try {
        const rows: object[] = [];
        while (statement.step()) rows.push(statement.getAsObject());
        return rows;
      } finally {
        statement.free();
      }
    },
    run: async (statement, values) => {
      database.run(statement, values);
      const changed = database.getRowsModified();
      await keyValueStore.set(name, database.export());
      return changed;
    },
    close: async () => database.close(),
  };
}
