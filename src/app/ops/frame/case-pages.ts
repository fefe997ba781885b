import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { whileHere } from '../../core/pages/leave-page';
import { MessageService } from '../../core/pages/message.service';
import { loadAhead } from '../../core/records/load-ahead';
import { Server } from '../../core/server/server';
import type { CaseCheck } from './case-checks';
import type { AtmCase } from './case-record';

/** A page below /kl/work about a CASE. */
export interface CasePage {
  page: string;
  /** What it takes besides the number of the CASE. */
  query?: object;
  /** What must be in order before it opens. */
  check?: CaseCheck;
  /** What it begins with: see `loadedAhead`. */
  load?: (server: Server, workCode?: string) => Promise<unknown>;
}

/** Opens the pages about a CASE. */
@Service()
export class CasePages {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);

  /**
   * When something stands in the way of the page, the user is told, and gets to where it can be mended;
   * false when there is no such place.
   */
  async open(work: AtmCase, { page, query, check, load }: CasePage): Promise<boolean> {
    const obstacle = check ? await whileHere(this.router, check(this.server, work)) : null;
    if (obstacle === undefined) return true;
    const { message, isDialog } = obstacle ?? {};
    if (message && isDialog) void this.messages.presentAlert(message);
    else if (message) void this.messages.presentToast(message, 3000);
    const target = obstacle ? obstacle.page : page;
    const { workCode } = work;
    const queryParams = obstacle ? { workCode } : { workCode, ...query };
    if (!target) return false;
    const info = !obstacle && load ? await loadAhead(load(this.server, workCode)) : undefined;
    return this.nav.navigateForward(`/kl/work/${target}`, { queryParams, info });
  }
}
