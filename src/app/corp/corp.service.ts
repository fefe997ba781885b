import { computed, inject, Service } from '@angular/core';
import { MessageService } from '../core/pages/message.service';
import { path, Server, type CallOptions } from '../core/server/server';
import { UserService } from '../core/session/user.service';
import type { CorpRecord, CorpRegistry, SysTenant } from './corp-record';

/** What several screens ask of the user's corporations. */
@Service()
export class CorpService {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly userInfo = inject(UserService).userInfo;

  /** The user's name as it was certified: he can't give another one. Empty when there is none. */
  readonly certifiedName = computed(() => {
    const { isUserReal, userName = '' } = this.userInfo();
    return isUserReal ? userName : '';
  });

  /** The user's corporations. */
  async list(options?: CallOptions) {
    const address = '/api/uas/corp-user/corp/list';
    const reply = await this.server.post<CorpRecord[] | undefined>(address, {}, options);
    return reply && { data: reply.data ?? [] };
  }

  registry(corpId: string, options?: CallOptions) {
    return this.server.get<CorpRegistry>(path`/api/uas/corp-registry/${corpId}`, options);
  }

  tenant(corpId: string, options?: CallOptions) {
    return this.server.get<SysTenant>(path`/api/uas/sys-tenant/${corpId}`, options);
  }

  /** The key by which passwords are encrypted. Undefined when it didn't come, which the user knows by then. */
  async publicKey(): Promise<string | undefined> {
    const address = '/api/uas/register/getPublicKey';
    const reply = await this.server.get<{ publicKey?: string }>(address, { busy: true });
    const key = reply?.data?.publicKey;
    // Any other failure has been told by now.
    if (reply && !key) this.messages.tellLost();
    return key;
  }
}
