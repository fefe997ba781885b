import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { calledAway } from '../core/called-away';
import { path, Server, type CallOptions } from '../core/server';
import { publish } from '../core/topics';
import { isAtAnother } from '../core/while-here';
import { WorkTopics } from '../core/work-order';
import { WendroService } from './wendro.service';
import type { WorkDetail } from './work-record';

/** Whether a step was taken, by the order that the server has. */
export type Taken = (work: WorkDetail) => boolean;

/** Takes an order one step further, from whichever screen. */
@Service()
export class WorkSteps {
  private readonly server = inject(Server);
  private readonly wendro = inject(WendroService);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);

  /** Undefined when the step wasn't taken; all screens that show the order then catch up. */
  async send<Body extends { workId: string }>(url: string, body: Body, taken: Taken) {
    const found = this.found(body.workId, taken);
    const reply = await this.server.post<unknown>(url, body, { busy: true, found });
    if (!reply) this.changed();
    return reply;
  }

  /** For a step that is sent in another way: see `SendOptions`. */
  found(workId: string, taken: Taken) {
    return async () => {
      const reply = await this.load(workId);
      return reply && (reply.data && taken(reply.data) ? true : null);
    };
  }

  load(workId: string, options?: CallOptions) {
    return this.server.get<WorkDetail>(path`/api/wendro/work-request/detail/${workId}`, options);
  }

  /** Renews, behind whatever the user does, the lists, the numbers and the page of an open order. */
  changed(): void {
    void this.wendro.refreshCount();
    publish(WorkTopics.WorkListPageChanged);
    publish(WorkTopics.WorkDetailPageChanged);
  }

  /**
   * Opens the result page in place of the screen, so that "back" doesn't lead to a sent form. One of
   * another order, to which the user has turned meanwhile, stays behind it with all that he has
   * entered; any other form that it closes is kept.
   */
  showResult(workId: string, type: string): Promise<boolean> {
    return this.nav.navigateForward('/wendro/work-success', {
      queryParams: { workId, type },
      replaceUrl: !isAtAnother(this.router, 'workId', workId),
      info: calledAway,
    });
  }

  /** Returns to the order, which shows the change, unless the user has turned to another one. */
  async showWork(workId: string): Promise<void> {
    this.changed();
    if (isAtAnother(this.router, 'workId', workId)) return;
    await this.nav.navigateBack('/wendro/work-detail', {
      queryParams: { workId },
      info: calledAway,
    });
  }
}
