import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { MessageService } from '../pages/message.service';
import { onTopic } from '../records/topics';
import { Server, type CallOptions } from '../server/server';
import { UserService } from '../session/user.service';
import { Deliveries } from './deliveries';
import { nowTrue, type Proof } from './delivery';

type Load<Detail> = (
  id: string,
  options?: CallOptions,
) => Promise<{ data?: Detail | null } | undefined>;

/**
 * The histories of records of one kind. A step was taken when its record's history holds an entry of
 * this user which it didn't hold before.
 */
export class History<Detail> {
  /** Each record as it was last loaded. On a bad line it may have come before its user is known. */
  private readonly seen = new Map<string, Detail>();
  private steps = 0;

  constructor(
    private readonly ask: Load<Detail>,
    private readonly ownEntries: (detail: Detail) => number | undefined,
  ) {}

  /** Loads a record. Before a step, its history then needn't be asked for again. */
  readonly load: Load<Detail> = async (id, options) => {
    const { steps } = this;
    const reply = await this.ask(id, options);
    if (reply?.data && steps === this.steps) this.seen.set(id, reply.data);
    return reply;
  };

  /** Call it when the user has taken a step, whichever. */
  forget(): void {
    this.steps++;
    this.seen.clear();
  }

  /**
   * `holds`: what must be true of the record as well. Without it, any other step of the user's counts as this
   * one.
   */
  proof<Body>(
    id: string,
    holds: (detail: Detail, sent: Body) => boolean = () => true,
  ): Proof<Body, true, number> {
    const load = async (options: CallOptions) => (await this.load(id, options))?.data ?? undefined;
    return {
      before: async (_, options) => {
        const data = this.seen.get(id) ?? (await load(options));
        return data && this.ownEntries(data);
      },
      since: async (before, sent, options) => {
        const data = await load(options);
        if (!data) return undefined;
        const entries = this.ownEntries(data);
        return entries === undefined ? undefined : entries > before && holds(data, sent);
      },
    };
  }

  /** For what may be set more than once: it is set when the record holds it, whoever did it. */
  nowTrue(id: string, holds: (detail: Detail) => boolean): Proof<unknown, true, true> {
    return nowTrue(async (_, options) => {
      const data = (await this.load(id, options))?.data;
      return data ? holds(data) : undefined;
    });
  }
}

/** Takes records of one kind a step further, from whichever screen. */
export abstract class RecordSteps<Detail> {
  protected readonly server = inject(Server);
  protected readonly nav = inject(NavController);
  protected readonly messages = inject(MessageService);
  private readonly deliveries = inject(Deliveries);
  private readonly user = inject(UserService);

  private readonly history = new History<Detail>(
    (id, options) => this.find(id, options),
    (detail) => {
      const userName = this.user.userName();
      return userName ? this.entriesOf(userName, detail) : undefined;
    },
  );
  /** A record with its history. */
  readonly load = this.history.load;
  /** How it is found out whether a step was taken, or the record holds what was set. */
  readonly proof = this.history.proof.bind(this.history);
  readonly nowTrue = this.history.nowTrue.bind(this.history);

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

  /** Publishes the topic, so that all pages renew what they show of such records. */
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
