import { inject, Service } from '@angular/core';
import {
  ownCounts,
  sum,
  type OwnCounts,
  type StatusRow,
  type WorkCount,
} from '../core/orders/status-count';
import { WorkStatusGroups } from '../core/orders/work-order';
import { Counters, type Count } from '../core/records/counters';
import { Server, type CallOptions } from '../core/server/server';
import type { Page, Pager, ServerReply } from '../core/server/server-reply';
import type { WorkQuery, WorkRow } from './work-record';

type WorkPage = Promise<ServerReply<Page<WorkRow>> | undefined>;

type Ask = (options?: CallOptions) => Promise<ServerReply<number> | undefined>;

const stat = '/api/wendro/work-stat';
const { limitWorkStatusList, todoWorkStatusList } = WorkStatusGroups;

/** The lists of work orders, and the numbers beside the ways to them. */
@Service()
export class WendroService {
  private readonly server = inject(Server);

  /** How the server is asked for each number that isn't one of the user's own. */
  private readonly asks: Record<Exclude<keyof WorkCount, keyof OwnCounts>, Ask> = {
    serviceTodoNum: this.total({ workStatuses: limitWorkStatusList.join() }),
    attentionNum: this.total({ isAttention: 'Y' }),
    supportNum: this.total({ isSupport: 'Y' }),
    toFillFeeNum: (options) => this.server.post(`${stat}/user/work-fee/count`, {}, options),
    rejectNum: (options) => this.server.post(`${stat}/user/reject/count`, {}, options),
    modFileSingleFeeNum: (options) =>
      this.server.get('/api/wendro/work-request/getReplenishCount', options),
  };

  private readonly counters = new Counters<WorkCount>([
    async (options) => {
      const query: WorkQuery = { workStatuses: todoWorkStatusList.join() };
      const reply = await this.server.post<StatusRow[]>(
        `${stat}/user/status/count`,
        query,
        options,
      );
      return ownCounts(reply?.data ?? []);
    },
    ...Object.entries(this.asks).map(([name, ask]): Count<WorkCount> => async (options) => {
      const reply = await ask(options);
      return { [name]: reply?.data ?? 0 };
    }),
  ]);

  /** The numbers that are known by now. */
  readonly workCount = this.counters.numbers.asReadonly();

  /** The corporation's orders. */
  query(query: WorkQuery & Pager, options?: CallOptions): WorkPage {
    return this.server.post('/api/wendro/work-request/query', query, options);
  }

  /** The orders whose next step is the user's. */
  queryUserWork(query: WorkQuery & Pager, options?: CallOptions): WorkPage {
    return this.server.post('/api/wendro/work-request/user/query', query, options);
  }

  /** Of the user's orders those that are still open. */
  queryUserTodoWork(query: WorkQuery & Pager, options?: CallOptions): WorkPage {
    return this.server.post('/api/wendro/work-request/user/todo/query', query, options);
  }

  /** Gives whether all numbers came. */
  refreshCount(): Promise<boolean> {
    return this.counters.refresh();
  }

  clearCount(): void {
    this.counters.clear();
  }

  private total(query: WorkQuery): Ask {
    return async (options) => {
      const reply = await this.server.post<StatusRow[]>(`${stat}/status/count`, query, options);
      return reply && { ...reply, data: sum(reply.data ?? []) };
    };
  }
}
