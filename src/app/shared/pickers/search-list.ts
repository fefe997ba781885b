import { signal } from '@angular/core';
import { PagedList, type LoadPage, type ReloadOptions } from '../../core/records/paged-list';

/** Asks for one page of what the text finds; there is no text until the user has searched. */
export type FindPage<Row> = (
  text: string | undefined,
  ...page: Parameters<LoadPage<Row>>
) => ReturnType<LoadPage<Row>>;

/** A paged list that can be searched; pulling and further pages keep the search. */
export class SearchList<Row> extends PagedList<Row> {
  readonly text = signal<string | undefined>(undefined);

  constructor(find: FindPage<Row>, endsOn?: 'short page' | 'empty page') {
    super((pager, options) => find(this.text(), pager, options), endsOn);
  }

  /** Tells when no answer came: else it would seem that there is nothing to choose. */
  override reload(options?: ReloadOptions): Promise<void> {
    return super.reload({ tell: true, ...options });
  }

  search(text?: string): Promise<void> {
    this.text.set(text);
    return this.reload({ clear: true });
  }
}
