import { signal } from '@angular/core';
import type { CallOptions } from '../server/server';
import { keepLoading } from './keep-loading';

/** Asks for some of the numbers: those that the server doesn't tell count as zero. */
export type Count<Numbers> = (options?: CallOptions) => Promise<Partial<Numbers>>;

/** One record of numbers that several requests fill, each as its reply comes. */
export class Counters<Numbers extends object> {
  /** The numbers that are known by now. */
  readonly numbers = signal<Partial<Numbers>>({});
  private asks = 0;
  /** By which of its `asks` each request's numbers came: the answers to earlier ones are dropped. */
  private readonly shown = new Map<Count<Numbers>, number>();

  constructor(private readonly counts: readonly Count<Numbers>[]) {}

  /** Forgets the numbers, when the user changes to another corporation. */
  clear(): void {
    for (const count of this.counts) this.shown.set(count, this.asks);
    this.numbers.set({});
  }

  /** The old numbers stay until the new ones come; gives whether all came. */
  async refresh(): Promise<boolean> {
    const came = await Promise.all(this.counts.map((count) => this.update(count)));
    return came.every(Boolean);
  }

  /** Renews the numbers of one request. If it gets lost, they come by themselves later. */
  private async update(count: Count<Numbers>): Promise<boolean> {
    const ask = ++this.asks;
    let came = false;
    const load = async (options: CallOptions) => {
      const part = await count(options);
      came = true;
      if (ask <= (this.shown.get(count) ?? 0)) return;
      this.shown.set(count, ask);
      this.numbers.update((all) => ({ ...all, ...part }));
    };
    await keepLoading(load, {}, 'everywhere');
    return came;
  }
}

/** The sum; undefined as long as one of the numbers isn't known. */
export function total(numbers: readonly (number | undefined)[]): number | undefined {
  let sum = 0;
  for (const one of numbers) {
    if (one === undefined) return undefined;
    sum += one;
  }
  return sum;
}
