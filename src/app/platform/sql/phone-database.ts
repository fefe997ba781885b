import { CapacitorSQLite, SQLiteConnection } from '@capacitor-community/sqlite';
import type { SqlDatabase } from './sql-database';

const connections = new SQLiteConnection(CapacitorSQLite);

export async function open(name: string): Promise<SqlDatabase> {
  // The phone keeps connections open when the web view starts anew; this closes them.
  await connections.checkConnectionsConsistency();
  const database = await connections.createConnection(name, false, 'no-encryption', 1, false);
  await database.open();
  return {
    query: async (statement, values) => {
      const { values: rows } = await database.query(statement, values);
      return rows ?? [];
    },
    run: async (statement, values) => {
      const { changes } = await database.run(statement, values);
      return changes?.changes ?? 0;
    },
    close: () => connections.closeConnection(name, false),
  };
}
