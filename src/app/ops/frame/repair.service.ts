import { inject, Service } from '@angular/core';
import { ownCounts, sum, type RepairCount, type StatusRow } from '../../core/orders/status-count';
import { WorkStatus, WorkStatusGroups } from '../../core/orders/work-order';
import { Counters } from '../../core/records/counters';
import { Server, type CallOptions } from '../../core/server/server';
import type { Page, Pager } from '../../core/server/server-reply';
import type { RepairDto, RepairQuery } from './repair-record';
import { ServiceChannel } from './service-channel';

const { limitWorkStatusList, todoWorkStatusList } = WorkStatusGroups;
/** The user's own, without those that have become a CASE. */
const own = { ifUserKey: 'Y', exceptRelateCase: 'Y' };

/** What customers report to the maker: the lists, and how many there are. */
@Service()
export class RepairService {
  private readonly server = inject(Server);
  /** The channels that are counted, joined by commas. */
  protected readonly serviceId: string = Object.values(ServiceChannel).join();

  private readonly counters = new Counters<RepairCount>([
    async (options) => {
      const workStatuses = limitWorkStatusList.join();
      const reply = await this.countStatuses({ workStatuses }, options);
      return { serviceTodoNum: sum(reply?.data ?? []) };
    },
    async (options) => {
      const workStatuses = todoWorkStatusList.join();
      const reply = await this.countStatuses({ workStatuses, ...own }, options);
      const { toAssignNum: _toAssignNum, ...counts } = ownCounts(reply?.data ?? []);
      return counts;
    },
    async (options) => {
      const workStatuses = WorkStatus.TO_ASSIGN;
      const reply = await this.countStatuses({ workStatuses, ...own }, options);
      return { toAssignNum: sum(reply?.data ?? [], WorkStatus.TO_ASSIGN) };
    },
  ]);

  /** The numbers that are known by now. */
  readonly repairCount = this.counters.numbers.asReadonly();

  /** Gives whether all numbers came. */
  refreshCount(): Promise<boolean> {
    return this.counters.refresh();
  }

  clearCount(): void {
    this.counters.clear();
  }

  /** One page of all requests that the query asks for. */
  queryWork(query: RepairQuery & Pager, options?: CallOptions) {
    const endpoint = '/api/wendro/kl/repair/listRepairByWorkStatus';
    return this.server.post<Page<RepairDto>>(endpoint, query, options);
  }

  /** One page of the requests whose next step is the user's. */
  queryUserWork(query: RepairQuery & Pager, options?: CallOptions) {
    return this.queryWork({ ...query, ...own }, options);
  }

  private countStatuses(query: RepairQuery, options?: CallOptions) {
    const { serviceId } = this;
    const endpoint = '/api/wendro/kl/repair-stat/status/count';
    return this.server.post<StatusRow[]>(endpoint, { ...query, serviceId }, options);
  }
}
