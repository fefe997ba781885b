import { computed, signal, untracked } from '@angular/core';
import type { CallOptions } from '../server/server';
import type { Page, Pager } from '../server/server-reply';
import { keepLoading } from './keep-loading';

/** Asks for one page: `(pager, options) => server.post<Page<Row>>(path, { ...filter, ...pager }, options)` */
export type LoadPage<Row> = (
  pager: Pager,
  options: CallOptions,
) => Promise<{ data?: Partial<Page<Row>> | null } | undefined>;

export interface ReloadOptions {
  /** Tells the user when no answer came. */
  tell?: boolean;
  /** Starts again without rows, as for another search. */
  clear?: boolean;
}

/** What Ionic's refresher hands over when it fires. */
export interface Indicator {
  target: { complete(): Promise<void> };
}

const pageSize = 20;

/**
 * The rows of a server list that is loaded page by page. A reload renews the pages on the screen, and
 * the others when they come into view.
 */
export class PagedList<Row> {
  /** The server's pages. */
  private readonly loaded = signal<readonly (readonly Row[])[]>([]);
  readonly rows = computed(() => this.loaded().flat());
  /** With the number of their page: a list that comes whole is a single long one. */
  private readonly parts = computed(() =>
    this.loaded().flatMap((rows, index) =>
      Array.from({ length: Math.ceil(rows.length / pageSize) }, (_, part) => ({
        page: index + 1,
        part: rows.slice(part * pageSize, (part + 1) * pageSize),
      })),
    ),
  );
  /** The rows twenty by twenty: a long list is drawn in such parts. */
  readonly pages = computed(() => this.parts().map(({ part }) => part));
  /** Rows on the server; undefined until that is known. */
  readonly total = signal<number | undefined>(undefined);
  /** True when there is no further page. */
  readonly complete = signal(false);
  /** True while the user waits for further rows. */
  readonly waiting = signal(false);
  /** True when further rows got lost. */
  readonly failed = signal(false);

  /** Which of `pages` are on the screen, or were when the user left; empty when the screen doesn't say. */
  private seen: readonly number[] = [];
  /** The pages that were asked for since the last reload. Undefined before the first: nothing is loaded then. */
  private asked?: Set<number>;
  /** The page's address: when the rows are loaded anew, the user may be on another page. */
  private address = location.href;

  /** `endsOn`: by which page the list knows that it has all rows. */
  constructor(
    private readonly load: LoadPage<Row>,
    private readonly endsOn: 'short page' | 'empty page' = 'short page',
  ) {}

  /** Loads the rows anew. Replies to earlier requests no longer count. */
  reload({ clear = false, tell = false }: ReloadOptions = {}): Promise<void> {
    if (clear) this.clear();
    this.start();
    return this.renew({ tell });
  }

  /** Forgets the rows, as before another search. */
  clear(): void {
    this.loaded.set([]);
    this.total.set(undefined);
    this.complete.set(false);
    this.asked = undefined;
    this.address = location.href;
  }

  /**
   * Starts again from the first page, which ends the list if it is short. If the user has scrolled on by
   * then, `isAtTop` being false, the pages after it stay.
   */
  async refresh(pull: Indicator, isAtTop = () => true): Promise<void> {
    this.start();
    await this.loadPage(1, { tell: true }, isAtTop);
    await pull.target.complete();
    await this.renew();
  }

  /** The user has come to some of `pages`, which may be old. */
  show(pages: readonly number[]): void {
    if (pages.length) this.seen = pages;
    untracked(() => void this.renew());
  }

  /** The user has come to the end of these rows. Nothing happens if the list has changed since. */
  async more(rows: readonly unknown[] = this.rows()): Promise<void> {
    if (rows === this.rows() && !this.complete()) await this.ask([this.loaded().length + 1]);
  }

  /** Asks at once for further rows that got lost, since the user doesn't want to wait. */
  retry(): Promise<void> {
    const next = this.loaded().length + 1;
    this.failed.set(false);
    this.asked ??= new Set();
    this.asked.delete(next);
    return this.ask([next], { tell: true });
  }

  private start(): void {
    this.asked = new Set();
    this.waiting.set(false);
    this.failed.set(false);
  }

  private renew(options?: CallOptions): Promise<void> {
    return this.ask(this.pagesInView(), options);
  }

  private async ask(pages: readonly number[], options: CallOptions = {}): Promise<void> {
    const { asked } = this;
    const missing = new Set(pages.filter((page) => asked && !asked.has(page)));
    await Promise.all([...missing].map((page) => this.loadPage(page, options)));
  }

  private pagesInView(): number[] {
    const parts = this.parts();
    if (!parts.length) return [1];
    if (!this.seen.length) return parts.map(({ page }) => page);
    return this.seen.map((index) => parts[Math.min(index, parts.length - 1)].page);
  }

  /** If the page gets lost, the list stays as it is, and the page comes later. `isAlone`: drop those after it. */
  private loadPage(page: number, { tell }: CallOptions, isAlone = () => false): Promise<void> {
    const { asked } = this;
    const isFurther = page > this.loaded().length;
    const end = (failed: boolean) => {
      if (!isFurther || asked !== this.asked) return;
      this.waiting.set(false);
      this.failed.set(failed);
    };
    asked?.add(page);
    if (isFurther && !this.failed()) this.waiting.set(true);
    return keepLoading(
      async (options) => {
        const reply = await this.load({ pageNum: page, pageSize }, options);
        if (asked !== this.asked) return;
        end(!reply);
        // The list may have become shorter since, and end before this page.
        const isOutside = page > this.loaded().length + (this.complete() ? 0 : 1);
        if (!reply || isOutside) return void asked?.delete(page);
        this.put(page, reply.data ?? {}, isAlone());
        if (isFurther) await this.renew();
        // A next page with nothing new in it was the end of the list: there may be more rows by now.
        const [rows, next] = this.loaded().slice(page - 1);
        if (next && countKnown(next, rows) === next.length) await this.loadPage(page + 1, {});
      },
      { tell, lost: () => end(true) },
      this.address,
    );
  }

  private put(page: number, data: Partial<Page<Row>>, alone: boolean): void {
    const before = this.loaded();
    const sent = data.list ?? [];
    const total = data.total ?? 0;
    const known = countKnown(sent, before[page - 2]);
    // Some servers know no pages, and send all rows each time.
    const rows = known === sent.length ? [] : sent;
    const isShort = rows.length < pageSize;
    const isLast = alone || this.endsOn === 'short page' ? isShort : !rows.length;
    const after = alone || isLast ? [] : before.slice(page);
    this.loaded.set([...before.slice(0, page - 1), rows, ...after]);
    if (!after.length) this.complete.set(isLast);
    // Rows have come or gone: the other pages would repeat one, or lack one.
    if (alone || total !== this.total() || (known && rows.length)) this.asked?.clear();
    this.asked?.add(page);
    this.total.set(total);
  }
}

/** How many of the rows the page before has too. */
function countKnown(rows: readonly unknown[], before: readonly unknown[] = []): number {
  // One of them may hold thousands.
  if (!rows.length || !before.length) return 0;
  const known = new Set(before.map((row) => JSON.stringify(row)));
  return rows.filter((row) => known.has(JSON.stringify(row))).length;
}
