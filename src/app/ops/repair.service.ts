import { inject, Service } from '@angular/core';
import { Counters } from '../core/counters';
import { Server } from '../core/server';
import { WorkStatus, WorkStatusGroups } from '../core/work-order';
import { ServiceChannel } from './service-channel';
import { ownCounts, sum, type StatusRow } from './status-count';

/** How many repair requests are open, and how many wait for the user. */
const zeros = { serviceTodoNum: 0, ...ownCounts([]) };

export type RepairCount = typeof zeros;

const serviceId = Object.values(ServiceChannel).join();
const { limitWorkStatusList, todoWorkStatusList } = WorkStatusGroups;

/** What customers report to the maker. */
@Service()
export class RepairService {
  private readonly server = inject(Server);

  private readonly counters = new Counters<RepairCount>(zeros, [
    async () => {
      const reply = await this.countStatuses({ workStatuses: limitWorkStatusList.join() });
      return reply && { serviceTodoNum: sum(reply.data ?? []) };
    },
    async () => {
      const reply = await this.countOwn(todoWorkStatusList.join());
      if (!reply) return undefined;
      const { toAssignNum: _toAssignNum, ...counts } = ownCounts(reply.data ?? []);
      return counts;
    },
    async () => {
      const reply = await this.countOwn(WorkStatus.TO_ASSIGN);
      return reply && { toAssignNum: sum(reply.data ?? [], WorkStatus.TO_ASSIGN) };
    },
  ]);

  /** All zeros while a refresh has just begun. */
  readonly repairCount = this.counters.numbers.asReadonly();

  refreshCount(): Promise<void> {
    return this.counters.refresh();
  }

  clearCount(): void {
    this.counters.clear();
  }

  /** The user's own, without those that have become a CASE. */
  private countOwn(workStatuses: string | number) {
    return this.countStatuses({ workStatuses, ifUserKey: 'Y', exceptRelateCase: 'Y' });
  }

  private countStatuses(query: object) {
    return this.server.post<StatusRow[] | null>('/api/wendro/kl/repair-stat/status/count', {
      ...query,
      serviceId,
    });
  }
}
