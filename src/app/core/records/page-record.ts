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
  /** The newest load that got an answer: answers to earlier ones no longer count. */
  private answered = 0;
  /** The page's address: when the record is loaded anew, the user may be on another page. */
  private page = location.href;

  constructor(private readonly load: (options: CallOptions) => Promise<Answer<Data> | undefined>) {}

  /** Loads another record; the page no longer shows the one before. */
  open(options?: CallOptions): Promise<void> {
    this.data.set(undefined);
    this.loads++;
    this.page = location.href;
    return this.reload(options);
  }

  /**
   * Loads the record anew. Until the answer comes the page shows what it has, and a late answer to an
   * earlier load may renew that. But only the newest load may `begin` the page: its form would be filled
   * in twice.
   */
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
        // A try that failed doesn't stand in the way of an earlier one, which may still have its answer.
        if (!reply && load === this.loads) this.loads--;
        if (load < (this.data() ? this.answered : this.loads)) return;
        this.answered = load;
        if (!reply?.data) return;
        const begins = !this.data();
        this.data.set(reply.data);
        if (begins) reply.begin?.();
      },
      { ...options, lost: end },
      this.page,
    );
  }
}
