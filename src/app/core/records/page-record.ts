import { signal } from '@angular/core';
import type { CallOptions } from '../server/server';
import { keepLoading } from './keep-loading';

/**
 * The record that a page shows: `new PageRecord((options) => server.get<Loan>(…, options))`
 * The page of a form also says how the form begins: `new PageRecord(load, (loan, kept) => …)`
 */
export class PageRecord<Data, Kept = unknown> {
  /** Undefined until it has come. */
  readonly data = signal<Data | undefined>(undefined);
  readonly isLoading = signal(false);
  private loads = 0;
  /** Answers to loads up to this one no longer count: its own is shown, or they are about another record. */
  private settled = 0;
  /** The page's address: when the record is loaded anew, the user may be on another page. */
  private page = location.href;
  /** What was kept of the form, which comes from the phone. */
  private kept?: Promise<Kept | undefined>;

  /** `begin` fills in the form, once for each record that is opened. */
  constructor(
    private readonly load: (options: CallOptions) => Promise<{ data?: Data | null } | undefined>,
    private readonly begin: (data: Data, kept?: Kept) => void = () => undefined,
  ) {}

  /**
   * Loads another record; the page no longer shows the one before. A form comes with what was kept of it:
   * `record.open({ kept: this.draft.open(…) })`
   */
  open({ kept, ...options }: CallOptions & { kept?: Promise<Kept | undefined> } = {}) {
    this.kept = kept;
    this.data.set(undefined);
    this.settled = this.loads;
    this.page = location.href;
    return this.reload(options);
  }

  /** Asks at once for a record that got lost; a form begins with whichever answer comes first. */
  retry(): Promise<void> {
    return this.reload({}, () => !this.data());
  }

  /** Loads the record anew. Until the answer comes, or when none does, the page shows what it has. */
  reload(options: CallOptions = {}, isWanted = () => true): Promise<void> {
    const load = ++this.loads;
    const end = () => {
      if (load === this.loads) this.isLoading.set(false);
    };
    this.isLoading.set(true);
    return keepLoading(
      async (needed) => {
        const reply = await this.load(needed);
        const kept = await this.kept;
        end();
        if (!reply?.data || load <= this.settled || !isWanted()) return;
        this.settled = load;
        const begins = !this.data();
        this.data.set(reply.data);
        if (begins) this.begin(reply.data, kept);
      },
      { ...options, lost: end },
      this.page,
    );
  }
}
