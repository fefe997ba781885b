import { inject, Service } from '@angular/core';
import { Counters } from '../core/counters';
import { Server } from '../core/server';
import { WorkStatusGroups } from '../core/work-order';
import { ownCounts, sum, type StatusRow } from './status-count';

/** How many CASEs of the maker are open, and how many wait for the user. */
const zeros = { serviceTodoNum: 0, ...ownCounts([]), modFileAtmCaseNum: 0 };

export type CaseCount = typeof zeros;

const { limitWorkStatusList, todoWorkStatusList } = WorkStatusGroups;

/** The maker's CASEs. */
@Service()
export class CaseService {
  private readonly server = inject(Server);

  private readonly counters = new Counters<CaseCount>(zeros, [
    async () => {
      const reply = await this.countStatuses({ workStatuses: limitWorkStatusList.join() });
      return reply && { serviceTodoNum: sum(reply.data ?? []) };
    },
    async () => {
      const workStatuses = todoWorkStatusList.join();
      const reply = await this.countStatuses({ workStatuses, ifUserKey: 'Y' });
      return reply && ownCounts(reply.data ?? []);
    },
    async () => {
      const path = '/api/wendro/kl/atmcase-pic/count/notAuditCasePic';
      const reply = await this.server.post<number | null>(path);
      return reply && { modFileAtmCaseNum: reply.data ?? 0 };
    },
  ]);

  /** All zeros while a refresh has just begun. */
  readonly caseCount = this.counters.numbers.asReadonly();

  refreshCount(): Promise<void> {
    return this.counters.refresh();
  }

  clearCount(): void {
    this.counters.clear();
  }

  private countStatuses(query: { workStatuses: string; ifUserKey?: 'Y' }) {
    return this.server.post<StatusRow[] | null>('/api/wendro/kl/atmcase-stat/status/count', query);
  }
}
