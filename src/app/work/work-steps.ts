import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { path, Server } from '../core/server';
import type { WorkDetail } from './work-record';

/** Takes an order one step further, from whichever screen. */
@Service()
export class WorkSteps {
  private readonly server = inject(Server);
  private readonly nav = inject(NavController);

  /**
   * Undefined when the step wasn't taken. `taken` tells by the order that the server has whether it
   * was: after a lost answer nothing is sent twice.
   */
  send(url: string, body: { workId: string }, taken: (work: WorkDetail) => boolean) {
    return this.server.post<unknown>(url, body, {
      busy: true,
      found: async () => {
        const reply = await this.load(body.workId);
        return reply && (reply.data && taken(reply.data) ? true : null);
      },
    });
  }

  load(workId: string) {
    return this.server.get<WorkDetail>(path`/api/wendro/work-request/detail/${workId}`);
  }

  /** Opens the result page in place of the screen, so that "back" doesn't lead to a sent form. */
  showResult(workId: string, type: string): Promise<boolean> {
    return this.nav.navigateForward('/wendro/work-success', {
      queryParams: { workId, type },
      replaceUrl: true,
    });
  }
}
