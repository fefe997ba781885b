import { signal } from '@angular/core';
import { afterPaint, withTimeout } from '../pages/waiting';
import type { CallOptions } from '../server/server';
import { askNow } from './keep-loading';

/** On a slow line, the page goes on after this time without the answer. */
const patience = 2_000;

/** Gives undefined when the server doesn't tell. */
export type Ask<Value> = (options: CallOptions) => Promise<Value | undefined>;

/** Asks only when the page has drawn its first rows. */
export function askLater<Value>(ask: Ask<Value>): Ask<Value> {
  const painted = afterPaint();
  return async (options) => {
    await painted;
    return ask(options);
  };
}

/** What a form can't be sent without knowing, such as what a demander asks for. */
export class Needed<Value> {
  /** Undefined until it has come. */
  readonly value = signal<Value | undefined>(undefined);
  /** Whether the answer has come, has got lost once, or takes long. */
  readonly isSettled = signal(false);
  private loading = Promise.resolve();
  private ask: Ask<Value> = async () => undefined;

  /** `untold`: the value when the server refuses or fails to tell. `came` runs when the value is there. */
  constructor(
    private readonly untold: Value,
    private readonly came: (value: Value) => void = () => undefined,
  ) {}

  /** Asks until there is an answer: `config.open((options) => dataConfig.getCorpConfigData(…, options))` */
  open(ask: Ask<Value>): void {
    this.ask = ask;
    this.value.set(undefined);
    this.isSettled.set(false);
    const settle = () => ask === this.ask && this.isSettled.set(true);
    this.loading = this.load({ needed: true, lost: settle });
    void withTimeout(this.loading, patience).then(settle);
  }

  /** Whether it is there, for when the user submits: if not, it is asked for once more, and he is told of a loss. */
  async isThere(): Promise<boolean> {
    if (this.value() === undefined) {
      // The first try may still have its answer.
      await Promise.race([askNow((options) => this.load(options)), this.loading]);
    }
    return this.value() !== undefined;
  }

  /** Asks again, for a pull: the server may have failed to tell before. */
  async renew(): Promise<void> {
    const { ask } = this;
    const value = await ask({ quiet: true });
    if (value !== undefined && ask === this.ask) this.value.set(value);
  }

  private async load(options: CallOptions): Promise<void> {
    const { ask } = this;
    const value = (await ask(options)) ?? this.untold;
    if (ask !== this.ask || this.value() !== undefined) return;
    this.value.set(value);
    this.came(value);
  }
}
