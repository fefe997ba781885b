import { effect, ElementRef, inject, linkedSignal, signal, untracked } from '@angular/core';
import { onPageOpen, type PageQuery } from '../../core/pages/page-open';
import { PagedList, type LoadPage } from '../../core/records/paged-list';
import { onTopic } from '../../core/records/topics';
import type { CallOptions } from '../../core/server/server';
import type { Pager } from '../../core/server/server-reply';
import { today } from '../../core/texts/today';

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
  /** The query with which the page was opened. */
  readonly opened = signal<PageQuery>({});
  /** What the list asks for, besides its pages. */
  readonly query = linkedSignal(() => this.firstQuery(this.opened()));

  constructor(
    topic: string,
    private readonly firstQuery: (opened: PageQuery) => Query,
    ask: AskPage<Row, Query>,
  ) {
    super((pager, options) => ask({ ...this.query(), ...pager }, options, this.opened()));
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
    // Some lists show the records of today.
    effect(() => {
      today();
      if (inFront) untracked(() => void this.reload());
    });
  }

  /** Changes a part of the query, and loads the list for it. */
  narrow(part: Partial<Query>): void {
    this.query.update((query) => ({ ...query, ...part }));
    void this.reload({ clear: true, tell: true });
  }
}
