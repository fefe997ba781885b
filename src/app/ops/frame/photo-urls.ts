import { inject, linkedSignal, Service } from '@angular/core';
import { environment } from '../../../environments/environment';
import type { ViewFile } from '../../core/files/file';
import { path } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';

export interface StoredPhoto {
  fileId: string;
  size?: number;
}

/** Where the maker's server shows its photos. */
@Service()
export class PhotoUrls {
  private readonly userService = inject(UserService);
  /** For whom they are shown; the last user after a sign-out, since his pages are still there for a moment. */
  private readonly viewer = linkedSignal<{ corpId?: string; userId?: string }, string>({
    source: () => ({
      corpId: this.userService.corpId(),
      userId: this.userService.userId(),
    }),
    computation: ({ corpId = '', userId = '' }, last) =>
      userId || !last ? path`/corpId/${corpId}/userId/${userId}` : last.value,
  });

  /** The address up to the file id: `of('file/showQmxCaseImg')`; some also want to know the `serviceId`. */
  of(endpoint: string, serviceId?: string): string {
    const service = serviceId ? path`/serviceId/${serviceId}` : '';
    return `${environment.server_url}/api/wendro/kl/${endpoint}${this.viewer()}${service}/fileId/`;
  }

  files(endpoint: string, photos?: readonly StoredPhoto[] | null, serviceId?: string): ViewFile[] {
    const url = this.of(endpoint, serviceId);
    return (photos ?? []).map(({ fileId, size }) => ({
      id: fileId,
      type: 'image/',
      size,
      url: url + encodeURIComponent(fileId),
    }));
  }
}
