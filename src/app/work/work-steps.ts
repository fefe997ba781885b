import { inject, Service } from '@angular/core';
import { WorkTopics } from '../core/orders/work-order';
import { keepsForms } from '../core/pages/leave-page';
import { publish } from '../core/records/topics';
import { RecordSteps } from '../core/sending/record-steps';
import { path, type CallOptions } from '../core/server/server';
import { WendroService } from './wendro.service';
import type { WorkDetail } from './work-record';

/** Takes an order one step further, from whichever screen. */
@Service()
export class WorkSteps extends RecordSteps<WorkDetail> {
  private readonly wendro = inject(WendroService);

  constructor() {
    super(WorkTopics.WorkDetailPageChanged);
  }

  protected find(workId: string, options?: CallOptions) {
    return this.server.get<WorkDetail>(path`/api/wendro/work-request/detail/${workId}`, options);
  }

  /** An entry has no field for the user, but its text names him. */
  protected entriesOf(userName: string, { workOperateList = [] }: WorkDetail): number {
    return workOperateList.filter(({ summary }) => summary.includes(userName)).length;
  }

  /** Renews the numbers, the lists, and the pages of open orders. */
  changed(): void {
    void this.wendro.refreshCount();
    publish(WorkTopics.WorkListPageChanged);
    publish(WorkTopics.WorkDetailPageChanged);
  }

  /** Opens the result page in place of the form, so that "back" doesn't lead to it. */
  showResult(workId: string, type: string): Promise<boolean> {
    return this.nav.navigateForward('/wendro/work-success', {
      queryParams: { workId, type },
      replaceUrl: true,
      info: keepsForms,
    });
  }

  /** Returns to the order, which shows the change. */
  showWork(workId: string): Promise<boolean> {
    const queryParams = { workId };
    return this.nav.navigateBack('/wendro/work-detail', { queryParams, info: keepsForms });
  }
}
