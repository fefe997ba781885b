import { signal } from '@angular/core';
import type { CallOptions } from '../server/server';
import { keepLoading } from './keep-loading';

interface Answer<Data> {
  data?: Data | null;
  /** Fills in a form. It runs once, when this answer is what the page begins with. */
  begin?: () => void;
}

/** The record that a page shows: `new PageRecord((options) => server.get<Loan>(…, options))` */
export class PageRecord<Data> {
  /** Undefined until it has come. */
  readonly data = signal<Data | undefined>(undefined);
  readonly isLoading = signal(false);
  private loads = 0;
  /** Answers to loads up to this one no longer count: its own is shown, or they are about another record. */
  private settled = 0;
  /** The page's address: when the record is loaded anew, the user may be on another page. */
  private page = location.href;

  constructor(private readonly load: (options: CallOptions) => Promise<Answer<Data> | undefined>) {}

  /** Loads another record; the page no longer shows the one before. */
  open(options?: CallOptions): Promise<void> {
    this.data.set(undefined);
    this.settled = this.loads;
    this.page = location.href;
    return this.reload(options);
  }

  /** Loads the record anew. Until the answer comes, or when none does, the page shows what it has. */
  reload(options: CallOptions = {}): Promise<void> {
    const load = ++this.loads;
    const end = () => {
      if (load === this.loads) this.isLoading.set(false);
    };
    this.isLoading.set(true);
    return keepLoading(
      async (needed) => {
        const reply = await this.load(needed);
        end();
        if (!reply?.data || load <= this.settled) return;
        this.settled = load;
        const begins = !this.data();
        this.data.set(reply.data);
        if (begins) reply.begin?.();
      },
      { ...options, lost: end },
      this.page,
    );
  }
}
