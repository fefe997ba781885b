import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { MessageService } from '../../core/message.service';
import { Server } from '../../core/server';
import { whileHere } from '../../core/while-here';
import type { AtmCase } from '../frame/case-record';
import type { CaseCheck } from './case-checks';

/** Opens the pages about a CASE, below /kl/work. */
@Service()
export class CasePages {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);

  /**
   * When something stands in the way of the page, the user is told, and gets to where it can be
   * mended. `query`: what the page takes besides the number of the CASE.
   */
  async open(work: AtmCase, page: string, query: object = {}, check?: CaseCheck): Promise<void> {
    const obstacle = check ? await whileHere(this.router, check(this.server, work)) : null;
    if (obstacle === undefined) return;
    const { message, isDialog } = obstacle ?? {};
    if (message && isDialog) void this.messages.presentAlert(message);
    else if (message) void this.messages.presentToast(message, 3000);
    const target = obstacle ? obstacle.page : page;
    const { workCode } = work;
    const queryParams = obstacle ? { workCode } : { workCode, ...query };
    if (target) await this.nav.navigateForward(`/kl/work/${target}`, { queryParams });
  }
}
