import { inject, Service } from '@angular/core';
import { environment } from '../../../environments/environment';
import type { ViewFile } from '../../core/file';
import { path, Server } from '../../core/server';
import { UserService } from '../../core/user.service';
import type { RepairDto } from '../frame/repair-record';
import { ServiceChannel } from '../frame/service-channel';

interface StoredPicture {
  fileId: string;
  size?: number;
}

/** The pictures of repair requests; undefined when the answer got lost. */
@Service()
export class RepairPictures {
  private readonly server = inject(Server);
  private readonly userService = inject(UserService);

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
    const reply = await this.server.post<StoredPicture[] | null>(endpoint, of);
    return reply && (reply.data ?? []).map((picture) => this.fileOf(picture, of.serviceId ?? ''));
  }

  private fileOf({ fileId, size }: StoredPicture, serviceId: string): ViewFile {
    const { corpId = '' } = this.userService.currentCorp();
    const { userId = '' } = this.userService.userInfo();
    const address = path`/api/wendro/kl/repair/viewFaultRepairPic/corpId/${corpId}/userId/${userId}/serviceId/${serviceId}/fileId/${fileId}`;
    return { id: fileId, type: 'image/', size, url: environment.server_url + address };
  }
}
