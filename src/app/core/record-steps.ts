import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Deliveries } from './deliveries';
import type { Proof } from './delivery';
import { History } from './history';
import { MessageService } from './message.service';
import { Server, type CallOptions } from './server';
import { onTopic } from './topics';
import { UserService } from './user.service';

/** Takes records of one kind a step further, from whichever screen. */
export abstract class RecordSteps<Detail> {
  protected readonly server = inject(Server);
  protected readonly nav = inject(NavController);
  protected readonly messages = inject(MessageService);
  private readonly deliveries = inject(Deliveries);
  private readonly userInfo = inject(UserService).userInfo;

  private readonly history = new History<Detail>(
    (id, options) => this.find(id, options),
    (detail) => this.entriesOf(this.userInfo().userName ?? '', detail),
  );
  /** A record with its history. */
  readonly load = this.history.load;
  /** How it is found out whether a step was taken, or the record holds what was set. */
  readonly proof = this.history.proof.bind(this.history);
  readonly setting = this.history.setting.bind(this.history);

  /** `topic`: published whenever such a record may have changed, from whichever screen. */
  constructor(topic: string) {
    onTopic(topic, () => this.forget());
  }

  protected abstract find(
    id: string,
    options?: CallOptions,
  ): Promise<{ data?: Detail | null } | undefined>;

  /** How many entries of its history are this user's. */
  protected abstract entriesOf(userName: string, detail: Detail): number;

  /** Call it after whatever may stand in a record's history. */
  forget(): void {
    this.history.forget();
  }

  /** Publishes the topic: renews, behind whatever the user does, all that shows such records. */
  abstract changed(): void;

  /** Posts a form; undefined when the step wasn't taken. */
  async send(url: string, body: object, options: CallOptions): Promise<true | undefined> {
    const reply = await this.server.post(url, body, options);
    this.changed();
    return reply && true;
  }

  /** Takes a step that has no form of its own; undefined when it wasn't taken. */
  take(
    id: string,
    url: string,
    body: object,
    proof: Proof<unknown, true, unknown> = this.proof(id),
    send = (options: CallOptions) => this.send(url, body, options),
  ): Promise<true | undefined> {
    return this.deliveries.run(`${url} ${id}`, body, (_, options) => send(options), proof);
  }
}
