import type { MessageService } from '../pages/message.service';
import { withTimeout } from '../pages/waiting';
import { keepLoading } from '../records/keep-loading';
import { isOn } from '../server/next-try';
import type { CallOptions } from '../server/server';
import type { TokenService } from '../server/token.service';

/**
 * Finds out whether the server has taken something whose answer got lost: it has if it holds now what it
 * didn't hold before. Both functions pass the `options` on to their calls, and give undefined when the
 * server doesn't tell.
 */
export interface Proof<Body, Result, Mark> {
  /** What the server has before this is sent. */
  before(body: Body, options: CallOptions): Promise<Mark | undefined>;
  /** What to take for the lost answer; false when nothing has come since. */
  since(before: Mark, sent: Body, options: CallOptions): Promise<Result | false | undefined>;
}

/** For a new record: it has arrived when a list holds it that didn't before. */
export function newIn<Row, Body>(
  list: (body: Body, options: CallOptions) => Promise<readonly Row[] | undefined>,
  idOf: (row: Row) => unknown,
  isIt: (row: Row, sent: Body) => boolean,
): Proof<Body, true, unknown[]> {
  return {
    before: async (body, options) => (await list(body, options))?.map(idOf),
    since: async (before, sent, options) => {
      const rows = await list(sent, options);
      return rows?.some((row) => !before.includes(idOf(row)) && isIt(row, sent));
    },
  };
}

/**
 * For what may be set more than once: it is set when `holds` is true now, whoever did it. `answer` is taken
 * for the lost one.
 */
export function nowTrue<Body>(holds: Holds<Body>): Proof<Body, true, true>;
export function nowTrue<Body, Result>(
  holds: Holds<Body>,
  answer: Result,
): Proof<Body, Result, true>;
export function nowTrue<Body>(
  holds: Holds<Body>,
  answer: unknown = true,
): Proof<Body, unknown, true> {
  return {
    before: async () => true,
    since: async (_, sent, options) => (await holds(sent, options)) && answer,
  };
}

/** Undefined when the server doesn't tell. */
type Holds<Body> = (sent: Body, options: CallOptions) => Promise<boolean | undefined>;

/** Whether a record holds all fields that were sent; a code may come back as a number. */
export function hasAll(record: object, sent: object): boolean {
  const held = new Map<string, unknown>(Object.entries(record));
  return Object.entries(sent)
    .filter(([, value]) => value !== undefined)
    .every(([name, value]) => String(held.get(name) ?? '') === String(value ?? ''));
}

/** For a call that does no harm if it arrives twice: when its answer gets lost, it is made once more. */
export async function tryTwice<Reply>(
  post: (options: CallOptions) => Promise<Reply | undefined>,
  options: CallOptions,
): Promise<Reply | undefined> {
  let isLost = false;
  const reply = await post({ ...options, tell: false, lost: () => (isLost = true) });
  return isLost ? post(options) : reply;
}

export interface Sent<Body = unknown> {
  body: Body;
  /** What the form held then. */
  value?: unknown;
}

/** What the server may not have, though the user has sent it. */
export interface Tried extends Sent {
  /**
   * What the server had before: null when it didn't tell. Undefined when no answer came to that, and nothing
   * was sent.
   */
  before: unknown;
}

/** Gives undefined when it wasn't taken. */
export type Post<Body, Result> = (body: Body, options: CallOptions) => Promise<Result | undefined>;

/** How long the search for an earlier try goes on: a bad line loses these calls too. */
const lookTime = 20_000;
const lookPause = 1_000;

/**
 * Sends something that the server may get only once. As long as it isn't known whether the server has an
 * earlier try, nothing else is sent, unless the user wants it.
 */
export class Delivery<Body, Result, Mark> {
  private before?: Promise<Mark | null | undefined>;
  private readonly session: number;

  /** `memory` holds the earlier try; a form's draft keeps it on the phone. */
  constructor(
    private readonly messages: Pick<
      MessageService,
      'loadingWhile' | 'tellLost' | 'presentAlert' | 'presentAlertButton'
    >,
    private readonly tokens: Pick<TokenService, 'session'>,
    private readonly proof: Proof<Body, Result, Mark>,
    private readonly memory: { tried?: Tried },
  ) {
    this.session = tokens.session;
  }

  /** Gives undefined when it wasn't taken, which the user knows by then. */
  async run(body: Body, post: Post<Body, Result>): Promise<Result | undefined> {
    const earlier = this.memory.tried?.body;
    const found = await this.look();
    if (found === false) return this.send({ body }, post);
    if (found) this.tellChanged(JSON.stringify(earlier) !== JSON.stringify(body));
    return found;
  }

  /**
   * The result of an earlier try. False when this one may be sent, undefined when it may not, which the user
   * knows by then.
   */
  async look(): Promise<Result | false | undefined> {
    const { tried } = this.memory;
    if (tried?.before === undefined) return false;
    const page = location.href;
    const found = await this.messages.loadingWhile(this.find(tried));
    if (found === undefined || (found === null && !isOn(page))) return this.giveUp();
    return found ?? this.askUser();
  }

  /** The server doesn't tell: only the user can find out whether it has the earlier try. */
  private async askUser(): Promise<false | undefined> {
    const question = '无法确认上次提交是否成功，请先核对，以免重复。';
    const buttons = [
      { text: '重新提交', role: 'again' },
      { text: '不再提交', role: 'drop' },
      { text: '稍后再说', role: 'cancel' },
    ];
    const choice = await this.messages.presentAlertButton(question, { buttons });
    if (choice === 'drop') this.memory.tried = undefined;
    return choice === 'again' ? false : undefined;
  }

  /** Asks what the server has before the sending, while the user may still be confirming something. */
  prepare(body: Body): void {
    if (this.memory.tried?.before != null) return;
    this.before = this.lookBefore(body);
  }

  private async lookBefore(body: Body): Promise<Mark | null | undefined> {
    const ask = () => this.ask((options) => this.proof.before(body, options));
    const end = Date.now() + lookTime;
    const before = await ask();
    // On a lossy line the next one mostly gets through, and the user needn't tap again.
    return before === undefined && Date.now() < end ? ask() : before;
  }

  /** Sends it, once `look` has found nothing. */
  send(sent: Sent<Body>, post: Post<Body, Result>): Promise<Result | undefined> {
    return this.messages.loadingWhile(this.deliver(sent, post));
  }

  /** Otherwise the user would believe that his corrections have arrived too. */
  tellChanged(isChanged: boolean): void {
    if (isChanged) {
      void this.messages.presentAlert('上次提交的内容已保存，之后的修改没有保存，请核对。');
    }
  }

  private async deliver(sent: Sent<Body>, post: Post<Body, Result>): Promise<Result | undefined> {
    const { body } = sent;
    if (!this.before) this.prepare(body);
    const before = this.memory.tried?.before ?? (await this.before);
    const tried = { ...sent, before };
    this.memory.tried = tried;
    if (before === undefined) return this.giveUp();
    let isLost = false;
    const result = await post(body, { lost: () => (isLost = true) });
    if (isLost) return (await this.find(tried)) || this.giveUp();
    // The session has ended, and it may have been taken: the user finds out when he is back.
    if (this.isOver()) return undefined;
    this.memory.tried = undefined;
    return result;
  }

  private giveUp(): undefined {
    if (!this.isOver()) this.messages.tellLost();
  }

  /** Whether the session has ended: the next user sends nothing of this one's. */
  private isOver(): boolean {
    return this.session !== this.tokens.session;
  }

  /** Null when the server doesn't tell; undefined when no answer came at all. */
  private async find({ body, before }: Tried): Promise<Result | false | null | undefined> {
    if (before === null) return null;
    const end = Date.now() + lookTime;
    let found: Result | false | null | undefined;
    for (;;) {
      let isRefused = false;
      const refused = () => (isRefused = true);
      const looking = this.ask((options) =>
        this.proof.since(before as Mark, body as Body, { ...options, refused }),
      );
      const answer = await withTimeout(looking, end - Date.now());
      if (answer !== undefined) found = answer;
      if (found) this.memory.tried = undefined;
      // What the user may no longer see isn't shown to him later either.
      const isEnd = found != null || isRefused;
      if (isEnd || this.isOver() || Date.now() + lookPause > end) return found;
      await new Promise((again) => setTimeout(again, lookPause));
    }
  }

  /** Undefined when it got lost; null when the server doesn't tell, which doesn't hold up a first sending. */
  private async ask<Answer>(
    question: (options: CallOptions) => Promise<Answer | undefined>,
  ): Promise<Answer | null | undefined> {
    const told = await keepLoading(async (options) => (await question(options)) ?? null, {
      quiet: true,
    });
    return this.isOver() ? undefined : told;
  }
}
