import { inject, Service } from '@angular/core';
import { ownCounts, sum, type CaseCount, type StatusRow } from '../../core/orders/status-count';
import { WorkStatusGroups } from '../../core/orders/work-order';
import { Counters } from '../../core/records/counters';
import { Server, type CallOptions } from '../../core/server/server';
import type { Page, Pager } from '../../core/server/server-reply';
import type { AtmCase, CaseQuery } from './case-record';

const { limitWorkStatusList, todoWorkStatusList } = WorkStatusGroups;

/** The maker's CASEs: their lists, and how many there are. */
@Service()
export class CaseService {
  private readonly server = inject(Server);
  /** For a service that counts the CASEs of one bank: its code. */
  protected readonly customId?: string;

  private readonly counters = new Counters<CaseCount>([
    async (options) => {
      const workStatuses = limitWorkStatusList.join();
      const reply = await this.countStatuses({ workStatuses }, options);
      return { serviceTodoNum: sum(reply?.data ?? []) };
    },
    async (options) => {
      const workStatuses = todoWorkStatusList.join();
      const reply = await this.countStatuses({ workStatuses, ifUserKey: 'Y' }, options);
      return ownCounts(reply?.data ?? []);
    },
    async (options) => {
      // Only counted for all customers together.
      if (this.customId) return {};
      const path = '/api/wendro/kl/atmcase-pic/count/notAuditCasePic';
      const reply = await this.server.post<number>(path, {}, options);
      return { modFileAtmCaseNum: reply?.data ?? 0 };
    },
  ]);

  /** The numbers that are known by now. */
  readonly caseCount = this.counters.numbers.asReadonly();

  /** Gives whether all numbers came. */
  refreshCount(): Promise<boolean> {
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

  /** One page of the user's own CASEs. */
  queryUserCase(query: CaseQuery & Pager, options?: CallOptions) {
    return this.queryCase({ ...query, ifUserKey: 'Y' }, options);
  }

  private countStatuses(query: CaseQuery, options?: CallOptions) {
    const { customId } = this;
    const endpoint = '/api/wendro/kl/atmcase-stat/status/count';
    return this.server.post<StatusRow[]>(endpoint, { ...query, customId }, options);
  }
}
