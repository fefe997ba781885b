import { inject, Service } from '@angular/core';
import { Counters, type Count } from '../core/counters';
import { Server, type CallOptions } from '../core/server';
import type { Page, Pager, ServerReply } from '../core/server-reply';
import { WorkStatusGroups } from '../core/work-order';
import { ownCounts, sum, type StatusRow, type WorkCount } from '../core/status-count';
import type { WorkQuery, WorkRow } from './work-record';
import { workRouterOf, type WorkRouter, type WorkRouterKey } from '../core/work-router';

type WorkPage = Promise<ServerReply<Page<WorkRow>> | undefined>;

const { limitWorkStatusList, todoWorkStatusList } = WorkStatusGroups;

/** The lists of work orders, and the numbers beside the ways to them. */
@Service()
export class WendroService {
  private readonly server = inject(Server);

  private readonly replenishCount: Count<WorkCount> = async (options) => {
    const reply = await this.server.get<number>(
      '/api/wendro/work-request/getReplenishCount',
      options,
    );
    return reply && { modFileSingleFeeNum: reply.data ?? 0 };
  };

  private readonly counters = new Counters<WorkCount>([
    this.countStatuses(
      '/api/wendro/work-stat/status/count',
      { workStatuses: limitWorkStatusList.join() },
      (rows) => ({ serviceTodoNum: sum(rows) }),
    ),
    this.countStatuses(
      '/api/wendro/work-stat/user/status/count',
      { workStatuses: todoWorkStatusList.join() },
      ownCounts,
    ),
    this.countStatuses('/api/wendro/work-stat/status/count', { isAttention: 'Y' }, (rows) => ({
      attentionNum: sum(rows),
    })),
    this.countStatuses('/api/wendro/work-stat/status/count', { isSupport: 'Y' }, (rows) => ({
      supportNum: sum(rows),
    })),
    this.count('/api/wendro/work-stat/user/work-fee/count', 'toFillFeeNum'),
    this.count('/api/wendro/work-stat/user/reject/count', 'rejectNum'),
    this.replenishCount,
  ]);

  /** Without those that aren't known yet. */
  readonly workCount = this.counters.numbers.asReadonly();

  /** The list that was chosen last. */
  workRouter: WorkRouter = {};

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

  /** Renews the number of the orders with pictures or a signature still to be supplied. */
  getReplenishCount(): Promise<boolean> {
    return this.counters.update(this.replenishCount);
  }

  getWorkRouter(key: WorkRouterKey): WorkRouter {
    return (this.workRouter = workRouterOf(key));
  }

  private countStatuses(
    address: string,
    query: WorkQuery,
    read: (rows: StatusRow[]) => Partial<WorkCount>,
  ): Count<WorkCount> {
    return async (options) => {
      const reply = await this.server.post<StatusRow[]>(address, query, options);
      return reply && read(reply.data ?? []);
    };
  }

  private count(address: string, name: keyof WorkCount): Count<WorkCount> {
    return async (options) => {
      const reply = await this.server.post<number>(address, {}, options);
      return reply && { [name]: reply.data ?? 0 };
    };
  }
}
