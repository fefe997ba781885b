import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Server } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import type { ProtocolInfo } from './protocol-info';

/** Asks for the user's consent to new versions of the protocols. */
@Service()
export class ProtocolService {
  private readonly server = inject(Server);
  private readonly userService = inject(UserService);
  private readonly nav = inject(NavController);

  /**
   * Opens the confirmation when there is something to agree to, which then also checks the password.
   * Gives whether it did, or undefined when no answer came.
   */
  async checkProtocol(): Promise<boolean | undefined> {
    const { userId } = this.userService.userInfo();
    const reply = await this.server.post<ProtocolInfo[]>('/api/uas/protocol/check-sign', {
      userId,
    });
    if (!reply) return undefined;
    const protocols = (reply.data ?? []).filter(({ needSign }) => needSign);
    if (!protocols.length) return false;
    const queryParams = { json: JSON.stringify(protocols) };
    const open = () => this.nav.navigateForward('/protocol/confirm', { queryParams });
    // A page that the user opens at this moment would take its place.
    return (await open()) || open();
  }
}
