import { inject, Service } from '@angular/core';
import { environment } from '../../../environments/environment';
import type { ViewFile } from '../../core/file';
import { path } from '../../core/server';
import { UserService } from '../../core/user.service';

export interface StoredPicture {
  fileId: string;
  size?: number;
}

/** Where the maker's server shows its pictures. */
@Service()
export class PictureUrls {
  private readonly userService = inject(UserService);

  /** Up to the file id: `of('file/showQmxCaseImg')`; some also want to know the `serviceId`. */
  of(endpoint: string, serviceId?: string): string {
    const { corpId = '' } = this.userService.currentCorp();
    const { userId = '' } = this.userService.userInfo();
    const service = serviceId ? path`/serviceId/${serviceId}` : '';
    return `${environment.server_url}/api/wendro/kl/${endpoint}${path`/corpId/${corpId}/userId/${userId}`}${service}/fileId/`;
  }

  files(
    endpoint: string,
    pictures?: readonly StoredPicture[] | null,
    serviceId?: string,
  ): ViewFile[] {
    const url = this.of(endpoint, serviceId);
    return (pictures ?? []).map(({ fileId, size }) => ({
      id: fileId,
      type: 'image/',
      size,
      url: url + encodeURIComponent(fileId),
    }));
  }
}
