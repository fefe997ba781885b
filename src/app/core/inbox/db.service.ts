import { inject, Service, signal } from '@angular/core';
import { BehaviorSubject, filter, firstValueFrom } from 'rxjs';
import { environment } from '../../../environments/environment';
import { NativeService } from '../../platform/native.service';
import { openSqlDatabase, type SqlDatabase, type SqlValue } from '../../platform/sql/sql-database';

const messageTable = `CREATE TABLE IF NOT EXISTS message
  (msgid PRIMARY KEY, appid, sendername, sendtime, title, content, weburl, appurl, wechaturl, num, read)`;

/** The signed-in user's own database on the phone. Statements wait until it is open. */
@Service()
export class DbService {
  private readonly native = inject(NativeService);
  private opening = notOpen();
  private closing = Promise.resolve();

  /** Whose database is open; empty when none is. */
  readonly userId = signal('');

  async init(userId: string): Promise<void> {
    if (userId !== this.userId()) {
      this.userId.set(userId);
      const closed = this.closing.catch(console.error);
      this.opening.next(closed.then(() => open(`${userId}.${environment.database}`)));
    }
    try {
      await this.getDB();
    } catch (error) {
      if (userId === this.userId()) this.forget();
      throw error;
    }
  }

  /** Statements that still wait for the database never run: the next user has another one. */
  closeDB(): Promise<void> {
    const opening = this.opening.value;
    if (opening) this.closing = opening.then((database) => database.close());
    this.forget();
    return this.closing;
  }

  /** Reads rows. */
  async executeSql<Row>(statement: string, values: SqlValue[] = []): Promise<Row[]> {
    // Only phones open a database: elsewhere a screen would wait for ever.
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
    this.opening = notOpen();
  }
}

function notOpen() {
  return new BehaviorSubject<Promise<SqlDatabase> | undefined>(undefined);
}

async function open(name: string): Promise<SqlDatabase> {
  const database = await openSqlDatabase(name);
  await database.run(messageTable, []);
  return database;
}
