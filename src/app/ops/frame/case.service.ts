import { inject, Service } from '@angular/core';
import { Counters } from '../../core/counters';
import { Server, type CallOptions } from '../../core/server';
import type { Page, Pager } from '../../core/server-reply';
import { WorkStatusGroups } from '../../core/work-order';
import type { AtmCase, CaseQuery } from './case-record';
import { ownCounts, sum, type StatusRow } from './status-count';

/** How many CASEs of the maker are open, and how many wait for the user. */
const zeros = { serviceTodoNum: 0, ...ownCounts([]), modFileAtmCaseNum: 0 };

export type CaseCount = typeof zeros;

const { limitWorkStatusList, todoWorkStatusList } = WorkStatusGroups;

/** The maker's CASEs: their lists, and how many there are. */
@Service()
export class CaseService {
  private readonly server = inject(Server);
  /** For a service that counts the CASEs of one bank: its code. */
  protected readonly customId?: string;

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
      // Only counted for all customers together.
      if (this.customId) return {};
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

  /** One page of all CASEs that the query asks for. */
  queryCase(query: CaseQuery & Pager, options?: CallOptions) {
    const endpoint = '/api/wendro/kl/atmcase/listCaseByWorkStatus';
    return this.server.post<Page<AtmCase>>(endpoint, query, options);
  }

  /** The same of the user's own. */
  queryUserCase(query: CaseQuery & Pager, options?: CallOptions) {
    return this.queryCase({ ...query, ifUserKey: 'Y' }, options);
  }

  private countStatuses(query: CaseQuery) {
    const { customId } = this;
    const endpoint = '/api/wendro/kl/atmcase-stat/status/count';
    return this.server.post<StatusRow[] | null>(endpoint, { ...query, customId });
  }
}
