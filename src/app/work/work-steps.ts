import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { calledAway } from '../core/called-away';
import { Delivery, type Proof, type Tried } from '../core/delivery';
import { History } from '../core/history';
import { MessageService } from '../core/message.service';
import { path, Server, type CallOptions } from '../core/server';
import { publish } from '../core/topics';
import { UserService } from '../core/user.service';
import { WorkTopics } from '../core/work-order';
import { WendroService } from './wendro.service';
import type { WorkDetail } from './work-record';

interface Step {
  workId: string;
}

/** Takes an order one step further, from whichever screen. */
@Service()
export class WorkSteps {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly wendro = inject(WendroService);
  private readonly nav = inject(NavController);
  private readonly userInfo = inject(UserService).userInfo;

  private readonly history = new History<WorkDetail>(
    (workId, options) =>
      this.server.get<WorkDetail>(path`/api/wendro/work-request/detail/${workId}`, options),
    // It has no field for who has done it, but says so.
    ({ workOperateList = [] }) => {
      const { userName = '' } = this.userInfo();
      return workOperateList.filter(({ summary }) => summary.includes(userName)).length;
    },
  );
  readonly load = this.history.load;
  /** How it is found out whether a step was taken, or the order holds what was set. */
  readonly proof = this.history.proof.bind(this.history);
  readonly setting = this.history.setting.bind(this.history);

  /** Those whose answer got lost, by what was asked of which order. */
  private readonly tries = new Map<string, { tried?: Tried }>();

  /** Posts a form; undefined when the step wasn't taken. */
  async send(url: string, body: object, options: CallOptions): Promise<true | undefined> {
    const reply = await this.server.post(url, body, options);
    this.changed();
    return reply && true;
  }

  /** Takes a step that has no form of its own; undefined when it wasn't taken. */
  take<Body extends Step>(
    url: string,
    body: Body,
    proof: Proof<unknown, true, unknown> = this.proof(body.workId),
    send = (options: CallOptions) => this.send(url, body, options),
  ): Promise<true | undefined> {
    const key = `${url} ${body.workId}`;
    const memory = this.tries.get(key) ?? {};
    this.tries.set(key, memory);
    return new Delivery(this.messages, proof, memory).run(body, (_, options) => send(options));
  }

  /** Renews, behind whatever the user does, the lists, the numbers and the page of an open order. */
  changed(): void {
    this.history.forget();
    void this.wendro.refreshCount();
    publish(WorkTopics.WorkListPageChanged);
    publish(WorkTopics.WorkDetailPageChanged);
  }

  /**
   * Opens the result page in place of the form, so that "back" doesn't lead to it. Any other form that
   * is closed for it is kept.
   */
  showResult(workId: string, type: string): Promise<boolean> {
    return this.nav.navigateForward('/wendro/work-success', {
      queryParams: { workId, type },
      replaceUrl: true,
      info: calledAway,
    });
  }

  /** Returns to the order, which shows the change. */
  showWork(workId: string): Promise<boolean> {
    const queryParams = { workId };
    return this.nav.navigateBack('/wendro/work-detail', { queryParams, info: calledAway });
  }
}
