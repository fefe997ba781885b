import { inject, linkedSignal, Service } from '@angular/core';
import { NativeService } from '../../platform/native.service';
import { Server } from '../server/server';
import type { Pager } from '../server/server-reply';
import { TokenService } from '../server/token.service';
import { DbService } from './db.service';
import { MessageApp, type PushMessage } from './push-message';

const columns = [
  'msgid',
  'appid',
  'sendername',
  'sendtime',
  'title',
  'content',
  'weburl',
  'appurl',
  'wechaturl',
  'num',
  'read',
] as const satisfies (keyof PushMessage)[];
const insert = `INSERT OR IGNORE INTO message (${columns}) VALUES (${columns.map(() => '?')})`;
const apps = Object.keys(MessageApp);
/** What never changes of a message: by that a list knows which of its rows it has already. */
const shown = columns.filter((column) => column !== 'read');

type UnsentMessage = Omit<PushMessage, 'sendtime'> & { senttime: string };

/** The messages that this phone has received, and what is new among them. */
@Service()
export class MessageDataService {
  private readonly native = inject(NativeService);
  private readonly db = inject(DbService);
  private readonly server = inject(Server);
  private readonly tokens = inject(TokenService);

  /** Receipts go out one by one: those of a whole week, side by side, would hold up what the user opens. */
  private receipts = Promise.resolve();

  /** The newest message of each app that has one. */
  readonly latestList$ = this.ofUser<readonly PushMessage[]>([]);
  /** The number of unread messages by app id; screens may set an entry. */
  readonly unReadMsgMap$ = this.ofUser<Readonly<Record<string, number>>>({});
  /** The unread messages of all apps together. */
  readonly unReadMsgCount$ = this.ofUser(0);

  /** Fetches the messages that didn't reach the phone as a push. */
  async pullUnSendMsg(): Promise<void> {
    const path = '/api/msg/message/unSend/list';
    const reply = await this.server.get<UnsentMessage[]>(path, { needed: 'everywhere' });
    let areNew = false;
    for (const { senttime, ...message } of reply?.data ?? []) {
      if (await this.store({ ...message, sendtime: senttime })) areNew = true;
    }
    if (areNew) await this.refresh();
  }

  async receiveNewMessage(message: Partial<PushMessage>): Promise<void> {
    if (await this.store(message)) await this.refresh();
  }

  /**
   * Stores a message once, and gives whether it is new. Without a receipt the server keeps it for the next
   * sign-in.
   */
  private async store(message: Partial<PushMessage>): Promise<boolean> {
    const { msgid } = message;
    if (!this.native.isMobile() || !this.tokens.get().token || !msgid) return false;
    try {
      const values = columns.map((column) => `${message[column] ?? ''}`);
      const added = await this.db.executeSqlByTransaction(insert, values);
      this.sendReceipt(msgid);
      return added > 0;
    } catch (error) {
      console.error(error);
      return false;
    }
  }

  private sendReceipt(msgId: string): void {
    const { session } = this.tokens;
    this.receipts = this.receipts.then(async () => {
      if (session !== this.tokens.session) return;
      await this.server.post('/api/msg/message/signPushMsg', { msgId }, { quiet: true });
    });
  }

  async countUnread(): Promise<void> {
    const [{ unread = 0 } = {}] = await this.db.executeSql<{ unread?: number }>(
      "SELECT count(*) AS unread FROM message WHERE read <> '1'",
    );
    this.unReadMsgCount$.set(unread);
  }

  /** Adds to the total, which never falls below 0; without a change it becomes 0. */
  messageCountChange(change = 0): void {
    this.unReadMsgCount$.update((count) => (change ? Math.max(0, count + change) : 0));
  }

  async getLatestMessageList(): Promise<void> {
    // Beside a maximum the other columns come from the row that has it.
    const list = await this.db.executeSql<PushMessage>(
      `SELECT *, max(sendtime) AS latest FROM message WHERE appid IN (${apps.map(() => '?')})
       GROUP BY appid ORDER BY appid`,
      apps,
    );
    this.latestList$.set(list);
  }

  async getUnReadMsgMap(): Promise<void> {
    const unread = await this.db.executeSql<{ appid: string; count: number }>(
      "SELECT appid, count(*) AS count FROM message WHERE read <> '1' GROUP BY appid",
    );
    this.unReadMsgMap$.set(
      Object.fromEntries([
        ...apps.map((appid) => [appid, 0]),
        ...unread.map(({ appid, count }) => [appid, count]),
      ]),
    );
  }

  /** A page of an app's messages, the newest first. */
  qryAppMessage(appid: string, { pageNum, pageSize }: Pager): Promise<PushMessage[]> {
    return this.db.executeSql(
      `SELECT ${shown} FROM message WHERE appid = ?
       ORDER BY sendtime DESC, rowid LIMIT ? OFFSET ?`,
      [appid, pageSize, (pageNum - 1) * pageSize],
    );
  }

  async updateReadByApp(appid: string): Promise<void> {
    await this.db.executeSqlByTransaction("UPDATE message SET read = '1' WHERE appid = ?", [appid]);
    await this.refresh();
  }

  /** The ids stay, and nothing else: the server sends a message again whose receipt got lost. */
  async deleteMessage(appid: string): Promise<void> {
    await this.db.executeSqlByTransaction(
      'REPLACE INTO message (msgid) SELECT msgid FROM message WHERE appid = ?',
      [appid],
    );
    await this.refresh();
  }

  private async refresh(): Promise<void> {
    await Promise.all([this.countUnread(), this.getLatestMessageList(), this.getUnReadMsgMap()]);
  }

  /** A value that is `empty` again when another user's database opens. */
  private ofUser<Value>(empty: Value) {
    return linkedSignal({ source: this.db.userId, computation: () => empty });
  }
}
