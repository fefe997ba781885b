import { effect, ElementRef, inject, linkedSignal, signal, untracked } from '@angular/core';
import { onPageOpen, type PageQuery } from '../core/pages/page-open';
import { PagedList, type LoadPage } from '../core/records/paged-list';
import { onTopic } from '../core/records/topics';
import type { CallOptions } from '../core/server/server';
import type { Pager } from '../core/server/server-reply';
import { StartupService } from '../core/session/startup.service';
import { today } from '../core/texts/today';

type AskPage<Row, Query> = (
  query: Query & Pager,
  options: CallOptions,
  opened: PageQuery,
) => ReturnType<LoadPage<Row>>;

/**
 * The rows of a page on which the user searches and filters. They are renewed whenever he comes to
 * the page, and when the records of the topic have changed.
 */
export class NarrowedList<Row, Query extends object> extends PagedList<Row> {
  /** With what the page was opened. */
  readonly opened = signal<PageQuery>({});
  /** What the list asks for, besides its pages. */
  readonly query = linkedSignal(() => this.firstQuery(this.opened()));

  constructor(
    topic: string,
    private readonly firstQuery: (opened: PageQuery) => Query,
    ask: AskPage<Row, Query>,
  ) {
    const startup = inject(StartupService);
    super(async (pager, options) => {
      const query = { ...this.query(), ...pager };
      const opened = this.opened();
      // The server finds nothing without the corporation, which may come after the first page.
      return (await startup.isCorpKnown()) ? ask(query, options, opened) : undefined;
    });
    let inFront = false;
    onPageOpen((opened) => {
      this.opened.set(opened);
      if (inFront) void this.reload({ clear: true, tell: true });
      else this.clear();
    });
    onTopic(topic, () => {
      if (inFront) void this.reload();
    });
    const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    page.addEventListener('ionViewWillLeave', () => (inFront = false));
    page.addEventListener('ionViewDidEnter', () => {
      inFront = true;
      void this.reload({ tell: true });
    });
    // What the user has opened before his corporation was known comes with it.
    effect(() => {
      if (startup.loaded() && untracked(this.failed)) untracked(() => void this.reload());
    });
    // Some lists are those of the day.
    effect(() => {
      today();
      if (inFront) untracked(() => void this.reload());
    });
  }

  /** Takes the place of what the list has asked for by the same names. */
  narrow(part: Partial<Query>): void {
    this.query.update((query) => ({ ...query, ...part }));
    void this.reload({ clear: true, tell: true });
  }
}
