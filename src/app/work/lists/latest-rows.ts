import { signal } from '@angular/core';

/** Rows that come all at once; of several loads the last one counts, whichever answers first. */
export class LatestRows<Row> {
  readonly rows = signal<readonly Row[]>([]);
  private loads = 0;

  /** Resolves with the rows, or undefined when they failed or came too late and nothing has changed. */
  async load(ask: () => Promise<readonly Row[] | undefined>): Promise<readonly Row[] | undefined> {
    const number = ++this.loads;
    const rows = await ask();
    if (!rows || number !== this.loads) return undefined;
    this.rows.set(rows);
    return rows;
  }
}
