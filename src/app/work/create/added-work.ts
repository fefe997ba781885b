import { inject, Service } from '@angular/core';
import { UserService } from '../../core/user.service';
import { WendroService } from '../wendro.service';
import { WorkSteps } from '../work-steps';
import type { WorkRequest } from './work-request';

/** Finds the order that a request has made, after the answer with its id got lost. */
@Service()
export class AddedWork {
  private readonly wendro = inject(WendroService);
  private readonly steps = inject(WorkSteps);
  private readonly user = inject(UserService).userInfo;

  /** Null when there is none; undefined when that can't be told now. */
  async find(request: WorkRequest, since: number): Promise<string | null | undefined> {
    const { contactPhone, customCorpName, serviceRequest = '' } = request;
    const query = { mobileFilter: contactPhone ?? '', forAssignees: '1' };
    const reply = await this.wendro.query({ ...query, pageNum: 1, pageSize: 20 });
    if (!reply) return undefined;
    // The server keeps a typed name without the blanks around it.
    const rows = (reply.data?.list ?? []).filter(
      (row) => row.createTime >= since && row.customCorpName?.trim() === customCorpName?.trim(),
    );
    for (const { workId } of rows) {
      const work = await this.steps.load(workId);
      if (!work) return undefined;
      const { creator, serviceRequest: asked = '' } = work.data ?? {};
      if (creator === this.user().userId && asked === serviceRequest) return workId;
    }
    return null;
  }
}
