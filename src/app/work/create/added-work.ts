import { inject } from '@angular/core';
import { normalSerials } from '../../core/forms/entered-texts';
import type { Proof } from '../../core/sending/delivery';
import type { CallOptions } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { WendroService } from '../wendro.service';
import { WorkSteps } from '../work-steps';
import type { WorkRequest } from './work-request';

const plain = (serials: string) => normalSerials(serials).replace(/\s/g, '');

/** Finds the order that a request has made, after the answer with its id got lost. */
export class AddedWork implements Proof<WorkRequest, string, string[]> {
  private readonly wendro = inject(WendroService);
  private readonly steps = inject(WorkSteps);
  private readonly user = inject(UserService);
  /** The orders that there were for a contact, read while the form is filled in. */
  private readonly known = new Map<string, string[]>();

  readonly before = async (
    { contactPhone }: Pick<WorkRequest, 'contactPhone'>,
    options: CallOptions,
  ) => {
    const phone = contactPhone ?? '';
    const ids =
      this.known.get(phone) ?? (await this.query(phone, options))?.map(({ workId }) => workId);
    if (ids) this.known.set(phone, ids);
    return ids;
  };

  readonly since = async (
    before: readonly string[],
    request: WorkRequest,
    options: CallOptions,
  ) => {
    const { contactPhone, customCorpName, serials, serviceRequest = '' } = request;
    const rows = await this.query(contactPhone ?? '', options);
    if (!rows) return undefined;
    // The server keeps a typed name without the blanks around it.
    const added = rows.filter(
      (row) =>
        !before.includes(row.workId) && row.customCorpName?.trim() === customCorpName?.trim(),
    );
    for (const { workId } of added) {
      const work = await this.steps.load(workId, options);
      if (!work) return undefined;
      const { creator, serial, serviceRequest: asked = '' } = work.data ?? {};
      // The user may have asked the same for another machine.
      const isOther = serial && serials && !plain(serials).includes(plain(serial));
      if (creator === this.user.userId() && asked === serviceRequest && !isOther) return workId;
    }
    return false;
  };

  private async query(mobileFilter: string, options: CallOptions) {
    const query = { mobileFilter, forAssignees: '1', pageNum: 1, pageSize: 20 };
    const reply = await this.wendro.query(query, options);
    // On a bad line it isn't known at once whose orders count.
    return reply && this.user.userId() ? (reply.data?.list ?? []) : undefined;
  }
}
