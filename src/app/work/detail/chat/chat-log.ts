import { signal } from '@angular/core';
import type { CallOptions } from '../../../core/server/server';
import { chatLimits, QueryType, type WorkChatMessage } from './work-chat';

const { FIRST_QUERY, QUERY_MORE, QUERY_LATEST } = QueryType;

export interface ChatQuery {
  queryType: number;
  orderForMore: number;
  orderForLatest: number;
}

/** Asks for up to 20 messages; they come newest first. */
export type LoadMessages = (
  query: ChatQuery,
  options: CallOptions,
) => Promise<{ data: WorkChatMessage[] | null } | undefined>;

/** The messages about an order, as far as they have been loaded. */
export class ChatLog {
  /** The oldest first. */
  readonly list = signal<readonly WorkChatMessage[]>([]);
  readonly showQueryMore = signal(false);
  /** How the last load went. */
  readonly state = signal<'loading' | 'loaded' | 'failed'>('loading');
  private loading = Promise.resolve(true);

  constructor(private readonly load: LoadMessages) {}

  /** Adds the messages before the oldest one. */
  more(options: CallOptions = {}): Promise<boolean> {
    return this.query(QUERY_MORE, options);
  }

  /** Adds all that have come since the newest one. */
  refresh(options: CallOptions = {}): Promise<boolean> {
    return this.query(QUERY_LATEST, options);
  }

  remove(message: WorkChatMessage): void {
    this.list.update((list) => list.filter(({ id }) => id !== message.id));
  }

  /** One load at a time, since each goes on from what the others brought. */
  private query(queryType: number, options: CallOptions): Promise<boolean> {
    return (this.loading = this.loading.then(() => this.loadMessages(queryType, options)));
  }

  private async loadMessages(wanted: number, options: CallOptions): Promise<boolean> {
    const [oldest] = this.list();
    const newest = this.list().at(-1);
    const queryType = newest ? wanted : FIRST_QUERY;
    const reply = await this.load(
      {
        queryType,
        orderForMore: queryType === QUERY_MORE ? oldest.msgOrder : 0,
        orderForLatest: newest && queryType === QUERY_LATEST ? newest.msgOrder + 1 : 0,
      },
      options,
    );
    this.state.set(reply ? 'loaded' : 'failed');
    if (!reply) return false;

    const messages = [...(reply.data ?? [])].reverse();
    const full = messages.length === chatLimits.pageSize;
    this.list.update((list) =>
      queryType === QUERY_MORE ? [...messages, ...list] : [...list, ...messages],
    );
    if (queryType !== QUERY_LATEST) this.showQueryMore.set(full);
    else if (full) return this.loadMessages(wanted, options);
    return true;
  }
}
