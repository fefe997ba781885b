import { signal } from '@angular/core';
import type { CallOptions } from './server';

/** The one record that a page shows: `new PageRecord((options) => server.get<Loan>(…, options))` */
export class PageRecord<Data> {
  /** Undefined until it has come. */
  readonly data = signal<Data | undefined>(undefined);
  readonly isLoading = signal(false);
  private loads = 0;

  constructor(
    private readonly load: (options: CallOptions) => Promise<{ data?: Data | null } | undefined>,
  ) {}

  /** Loads another record: what the page has shown so far goes at once. */
  open(options?: CallOptions): Promise<void> {
    this.data.set(undefined);
    return this.reload(options);
  }

  /** Only the reply to the newest request counts; after a failure the page stays as it was. */
  async reload(options: CallOptions = {}): Promise<void> {
    const load = ++this.loads;
    this.isLoading.set(true);
    const reply = await this.load(options);
    if (load !== this.loads) return;
    this.isLoading.set(false);
    if (reply?.data) this.data.set(reply.data);
  }
}
