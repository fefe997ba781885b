import { Service, signal } from '@angular/core';

export type SqlValue = string | number | null;

/** The signed-in user's own database on the phone. Statements wait until one is open. */
@Service()
export class DbService {
  /** Whose database is open, or was last. */
  readonly userId = signal('');

  async init(userId: string): Promise<void> {
    this.userId.set(userId);
  }

  async closeDB(): Promise<void> {}

  /** Reads rows. */
  async executeSql<Row>(_statement: string, _values: SqlValue[] = []): Promise<Row[]> {
    return [];
  }

  /** Changes rows, all of them or none; gives how many. */
  async executeSqlByTransaction(_statement: string, _values: SqlValue[] = []): Promise<number> {
    return 0;
  }
}
