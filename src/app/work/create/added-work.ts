import { inject } from '@angular/core';
import type { Proof } from '../../core/delivery';
import { UserService } from '../../core/user.service';
import { WendroService } from '../wendro.service';
import { WorkSteps } from '../work-steps';
import type { WorkRequest } from './work-request';

/** Finds the order that a request has made, after the answer with its id got lost. */
export class AddedWork implements Proof<WorkRequest, string, string[]> {
  private readonly wendro = inject(WendroService);
  private readonly steps = inject(WorkSteps);
  private readonly user = inject(UserService).userInfo;
  /** The orders that there were for a contact, read while the form is filled in. */
  private readonly known = new Map<string, Promise<string[] | undefined>>();

  readonly before = ({ contactPhone }: Pick<WorkRequest, 'contactPhone'>) => {
    const phone = contactPhone ?? '';
    const ids =
      this.known.get(phone) ?? this.query(phone).then((rows) => rows?.map(({ workId }) => workId));
    this.known.set(phone, ids);
    void ids.then((found) => found ?? this.known.delete(phone));
    return ids;
  };

  readonly since = async (before: readonly string[], request: WorkRequest) => {
    const { contactPhone, customCorpName, serviceRequest = '' } = request;
    const rows = await this.query(contactPhone ?? '');
    if (!rows) return undefined;
    // The server keeps a typed name without the blanks around it.
    const added = rows.filter(
      (row) =>
        !before.includes(row.workId) && row.customCorpName?.trim() === customCorpName?.trim(),
    );
    for (const { workId } of added) {
      const work = await this.steps.load(workId);
      if (!work) return undefined;
      const { creator, serviceRequest: asked = '' } = work.data ?? {};
      if (creator === this.user().userId && asked === serviceRequest) return workId;
    }
    return null;
  };

  private async query(mobileFilter: string) {
    const reply = await this.wendro.query({
      mobileFilter,
      forAssignees: '1',
      pageNum: 1,
      pageSize: 20,
    });
    return reply && (reply.data?.list ?? []);
  }
}
