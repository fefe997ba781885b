import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { MessageService } from '../../core/message.service';
import { Server } from '../../core/server';
import type { AtmCase } from '../frame/case-record';
import type { CaseCheck } from './case-checks';

/** Opens the pages about a CASE, below /kl/work. */
@Service()
export class CasePages {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);

  /** `query`: what the page takes besides the number of the CASE. */
  open({ workCode }: AtmCase, page: string, query: object = {}): Promise<boolean> {
    return this.nav.navigateForward(`/kl/work/${page}`, { queryParams: { workCode, ...query } });
  }

  /** Opens the page when nothing stands in its way, else tells what, and opens where it can be mended. */
  async openAfter(check: CaseCheck, work: AtmCase, page: string, query?: object): Promise<void> {
    const obstacle = await check(this.server, work);
    if (obstacle === undefined) return;
    if (!obstacle) return void (await this.open(work, page, query));
    const { message, isDialog } = obstacle;
    if (message && isDialog) void this.messages.presentAlert(message);
    else if (message) void this.messages.presentToast(message, 3000);
    if (obstacle.page) await this.open(work, obstacle.page);
  }
}
