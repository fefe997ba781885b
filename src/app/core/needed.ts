import { signal } from '@angular/core';
import type { CallOptions } from './server';

/** Gives undefined when no answer came. */
export type Ask<Value> = (options: CallOptions) => Promise<Value | undefined>;

/** What a form can't be sent without knowing, such as what a demander asks for. */
export class Needed<Value> {
  /** Undefined until it has come. */
  readonly value = signal<Value | undefined>(undefined);
  /** Also true when the server has refused it: then it won't come by itself. */
  readonly answered = signal(false);
  private ask: Ask<Value> = async () => undefined;

  /** `came` runs when it is there. */
  constructor(private readonly came: (value: Value) => void = () => undefined) {}

  /** Asks until there is an answer: `config.open((options) => dataConfig.getCorpConfigData(…, options))` */
  open(ask: Ask<Value>): void {
    this.ask = ask;
    this.value.set(undefined);
    this.answered.set(false);
    void this.load({ needed: true });
  }

  /** Whether it is there. When the user submits, it is asked for at once, and he is told when it gets lost. */
  async isThere(): Promise<boolean> {
    if (this.value() === undefined) await this.load({ busy: true });
    return this.value() !== undefined;
  }

  private async load(options: CallOptions): Promise<void> {
    const { ask } = this;
    const value = await ask(options);
    if (ask !== this.ask || this.value() !== undefined) return;
    // What was asked for but once may have got lost as well.
    if (value !== undefined || options.needed) this.answered.set(true);
    if (value === undefined) return;
    this.value.set(value);
    this.came(value);
  }
}
