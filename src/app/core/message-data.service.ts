import { Service, signal } from '@angular/core';
import type { PushMessage } from './push-message';

/** The messages that this phone has received, and what is new among them. */
@Service()
export class MessageDataService {
  /** The newest message of each app that has one. */
  readonly latestList$ = signal<readonly PushMessage[]>([]);
  /** The number of unread messages by app id; screens may set an entry. */
  readonly unReadMsgMap$ = signal<Readonly<Record<string, number>>>({});
  /** Of all apps. */
  readonly unReadMsgCount$ = signal(0);

  async receiveNewMessage(_message: Partial<PushMessage>): Promise<void> {}

  async countUnread(): Promise<void> {}

  /** Adds to the total, which never falls below 0; without a change it becomes 0. */
  messageCountChange(change = 0): void {
    this.unReadMsgCount$.update((count) => (change ? Math.max(0, count + change) : 0));
  }

  async getLatestMessageList(): Promise<void> {}

  async getUnReadMsgMap(): Promise<void> {}

  /** All messages of an app, the newest first. */
  async qryAppMessage(_appid: string): Promise<PushMessage[]> {
    return [];
  }

  async updateReadByApp(_appid: string): Promise<void> {}

  async deleteMessage(_appid: string): Promise<void> {}
}
