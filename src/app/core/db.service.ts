import { inject, Service, signal } from '@angular/core';
import { BehaviorSubject, filter, firstValueFrom } from 'rxjs';
import { environment } from '../../environments/environment';
import { NativeService } from '../platform/native.service';
import { openSqlDatabase, type SqlDatabase, type SqlValue } from '../platform/sql/sql-database';

const messageTable = `CREATE TABLE IF NOT EXISTS message
  (msgid PRIMARY KEY, appid, sendername, sendtime, title, content, weburl, appurl, wechaturl, num, read)`;

/** The signed-in user's own database on the phone. Statements wait until it is open. */
@Service()
export class DbService {
  private readonly native = inject(NativeService);
  private readonly opening = new BehaviorSubject<Promise<SqlDatabase> | undefined>(undefined);

  /** Whose database is open; empty when none is. */
  readonly userId = signal('');

  async init(userId: string): Promise<void> {
    if (userId !== this.userId()) {
      // The last user's database is still open when his session has ended by itself.
      const closed = this.closeDB().catch(console.error);
      this.userId.set(userId);
      this.opening.next(closed.then(() => open(`${userId}.${environment.database}`)));
    }
    try {
      await this.getDB();
    } catch (error) {
      this.forget();
      throw error;
    }
  }

  async closeDB(): Promise<void> {
    const opening = this.opening.value;
    this.forget();
    await (await opening)?.close();
  }

  /** Reads rows. */
  async executeSql<Row>(statement: string, values: SqlValue[] = []): Promise<Row[]> {
    // Elsewhere no database is ever opened, and a screen would wait for ever.
    if (!this.native.isMobile()) return [];
    return (await (await this.getDB()).query(statement, values)) as Row[];
  }

  /** Changes rows, all of them or none; gives how many. */
  async executeSqlByTransaction(statement: string, values: SqlValue[] = []): Promise<number> {
    if (!this.native.isMobile()) return 0;
    return (await this.getDB()).run(statement, values);
  }

  private async getDB(): Promise<SqlDatabase> {
    return firstValueFrom(this.opening.pipe(filter((opening) => opening !== undefined)));
  }

  private forget(): void {
    this.userId.set('');
    this.opening.next(undefined);
  }
}

async function open(name: string): Promise<SqlDatabase> {
  const database = await openSqlDatabase(name);
  await database.run(messageTable, []);
  return database;
}
