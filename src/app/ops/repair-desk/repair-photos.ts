import { inject, Service } from '@angular/core';
import type { ViewFile } from '../../core/files/file';
import { Server } from '../../core/server/server';
import { PhotoUrls, type StoredPhoto } from '../frame/photo-urls';
import type { RepairDto } from '../frame/repair-record';
import { ServiceChannel } from '../frame/service-channel';

/** The photos of repair requests; undefined when the server refuses them. */
@Service()
export class RepairPhotos {
  private readonly server = inject(Server);
  private readonly photoUrls = inject(PhotoUrls);

  /** What was sent with the report. The bank's system knows it by a number of its own. */
  async ofFault({ id, serviceId, bxReceiveCreate }: RepairDto): Promise<ViewFile[] | undefined> {
    if (serviceId !== ServiceChannel.ORVB) return this.list({ businessId: id, serviceId });
    const tranId = bxReceiveCreate?.tranID;
    return tranId ? this.list({ tranId, serviceId }) : [];
  }

  /** The papers of the CASE that it has become. */
  ofCase({ caseId, serviceId }: RepairDto): Promise<ViewFile[] | undefined> {
    return this.list({ businessId: caseId, serviceId });
  }

  private async list(of: { tranId?: string; businessId?: string; serviceId?: string }) {
    const endpoint = '/api/wendro/kl/repair/listFaultRepairPic';
    const reply = await this.server.post<StoredPhoto[] | null>(endpoint, of, { needed: true });
    return reply && this.photoUrls.files('repair/viewFaultRepairPic', reply.data, of.serviceId);
  }
}
