import { inTime } from './in-time';
import type { MessageService } from './message.service';
import type { CallOptions } from './server';

/**
 * How it is found out whether the server has something whose answer got lost: only what wasn't there
 * before proves it.
 */
export interface Proof<Body, Result, Mark> {
  /** What the server has before this is sent; undefined when no answer came. */
  before(body: Body): Promise<Mark | undefined>;
  /** What stands in for the lost answer; null when nothing has come since, undefined when no answer came. */
  since(before: Mark, sent: Body): Promise<Result | null | undefined>;
}

/** For a new record: it comes into a list that didn't hold it before. */
export function newIn<Row, Body>(
  list: (body: Body) => Promise<readonly Row[] | undefined>,
  idOf: (row: Row) => unknown,
  isIt: (row: Row, sent: Body) => boolean,
): Proof<Body, true, unknown[]> {
  return {
    before: async (body) => (await list(body))?.map(idOf),
    since: async (before, sent) => {
      const rows = await list(sent);
      return rows && (rows.some((row) => !before.includes(idOf(row)) && isIt(row, sent)) || null);
    },
  };
}

/**
 * For what can be set again and again: it is done when the server holds it, whoever has set it. `answer`
 * stands in for the lost one.
 */
export function setting<Body>(holds: Holds<Body>): Proof<Body, true, true>;
export function setting<Body, Result>(
  holds: Holds<Body>,
  answer: Result,
): Proof<Body, Result, true>;
export function setting<Body>(
  holds: Holds<Body>,
  answer: unknown = true,
): Proof<Body, unknown, true> {
  return {
    before: async () => true,
    since: async (_, sent) => {
      const isSet = await holds(sent);
      return isSet ? answer : isSet === false ? null : undefined;
    },
  };
}

/** Undefined when no answer came. */
type Holds<Body> = (sent: Body) => Promise<boolean | undefined>;

/** Whether a record has the fields that were sent of it; a code may come as a number. */
export function hasAll(record: object, sent: object): boolean {
  const held = new Map<string, unknown>(Object.entries(record));
  return Object.entries(sent)
    .filter(([, value]) => value !== undefined)
    .every(([name, value]) => String(held.get(name) ?? '') === String(value ?? ''));
}

/** For what may arrive twice: when the answer gets lost, it is sent once more. */
export async function twice<Reply>(
  post: (options: CallOptions) => Promise<Reply | undefined>,
  options: CallOptions,
): Promise<Reply | undefined> {
  let isLost = false;
  const reply = await post({ ...options, tell: false, lost: () => (isLost = true) });
  return isLost ? post(options) : reply;
}

/** What was sent without an answer, and what the server had before. */
export interface Tried {
  body: unknown;
  before: unknown;
}

/** Gives undefined when it wasn't taken. */
export type Post<Body, Result> = (body: Body, options: CallOptions) => Promise<Result | undefined>;

/** A lossy line loses looks too: they are repeated for so long. */
const lookTime = 20_000;
const lookPause = 1_000;

/**
 * Takes to the server what it may get only once. As long as it isn't known whether the server has it,
 * nothing else is sent.
 */
export class Delivery<Body, Result, Mark> {
  private before?: Promise<Mark | undefined>;

  /** `memory` holds an open try: that of a form outlives the app. */
  constructor(
    private readonly messages: Pick<MessageService, 'loadingWhile' | 'tellLost' | 'presentAlert'>,
    private readonly proof: Proof<Body, Result, Mark>,
    private readonly memory: { tried?: Tried },
  ) {}

  /** Undefined when it wasn't taken: the user knows by then. */
  async run(body: Body, post: Post<Body, Result>): Promise<Result | undefined> {
    const earlier = this.memory.tried?.body;
    const found = await this.look();
    if (found === null) return this.send(body, post);
    if (found) this.tellChanged(JSON.stringify(earlier) !== JSON.stringify(body));
    return found;
  }

  /** The outcome of an earlier try: null when the server hasn't got it, undefined when that can't be told. */
  async look(): Promise<Result | null | undefined> {
    const { tried } = this.memory;
    if (!tried) return null;
    const found = await this.messages.loadingWhile(this.find(tried));
    if (found === undefined) this.messages.tellLost();
    return found;
  }

  /** Asks ahead what the server has: the user may still be confirming something. */
  prepare(body: Body): void {
    if (!this.memory.tried) this.before = this.proof.before(body);
  }

  /** Sends it, once `look` has found nothing. */
  send(body: Body, post: Post<Body, Result>): Promise<Result | undefined> {
    return this.messages.loadingWhile(this.deliver(body, post));
  }

  /** No correction may vanish behind a success. */
  tellChanged(isChanged: boolean): void {
    if (isChanged) {
      void this.messages.presentAlert('上次提交的内容已保存，之后的修改没有保存，请核对。');
    }
  }

  private async deliver(body: Body, post: Post<Body, Result>): Promise<Result | undefined> {
    const before = this.memory.tried?.before ?? (await (this.before ?? this.proof.before(body)));
    if (before === undefined) return this.giveUp();
    const tried = { body, before };
    this.memory.tried = tried;
    let isLost = false;
    const result = await post(body, { lost: () => (isLost = true) });
    if (isLost) return (await this.find(tried)) ?? this.giveUp();
    this.memory.tried = undefined;
    return result;
  }

  private giveUp(): undefined {
    this.messages.tellLost();
  }

  private async find({ body, before }: Tried): Promise<Result | null | undefined> {
    const end = Date.now() + lookTime;
    for (;;) {
      const looking = this.proof.since(before as Mark, body as Body);
      const found = await inTime(looking, end - Date.now());
      if (found) this.memory.tried = undefined;
      if (found !== undefined || Date.now() + lookPause > end) return found;
      await new Promise((again) => setTimeout(again, lookPause));
    }
  }
}
