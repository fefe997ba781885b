import { inject, signal, type Signal } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { onPageOpen, type PageQuery } from '../../core/pages/page-open';
import { PageRecord } from '../../core/records/page-record';
import type { CallOptions } from '../../core/server/server';
import { EntryDraft } from '../../shared/forms/entry-draft';
import { fillIn } from '../../shared/forms/preset';
import { tellOthersChanges } from './others-changes';

type Load<Data> = (
  query: PageQuery,
  options: CallOptions,
) => Promise<{ data?: Data | null } | undefined>;

/**
 * What the forms have in common that take a record one step further. The record is loaded when the
 * page opens; `known` gives what is then filled in, by the names of the fields. From then on the form is the
 * user's, also when the phone ends the app in the background. `isNew`: each sending adds a record of its own.
 */
export class StepForm<Data> {
  /** With what the page was opened. */
  readonly opened = signal<PageQuery>({});
  readonly record: PageRecord<Data>;
  readonly data: Signal<Data | undefined>;
  readonly draft: EntryDraft;

  constructor(
    load: Load<Data>,
    private readonly form: FormGroup,
    private readonly known: (data: Data) => object = () => ({}),
    isNew = false,
  ) {
    this.record = new PageRecord(
      (options) => load(this.opened(), options),
      (data) => fillIn(form, known(data)),
    );
    this.data = this.record.data.asReadonly();
    const { routeConfig } = inject(ActivatedRoute);
    this.draft = new EntryDraft(form);
    onPageOpen((query) => {
      this.opened.set(query);
      void this.draft.restore(`${routeConfig?.path} ${JSON.stringify(query)}`, { isNew });
      void this.record.open();
    });
  }

  /**
   * After a refusal: what is sent next goes by the record as it is now. The form stays as the user has seen it
   * when he tapped, and tells what somebody else has changed meanwhile.
   */
  async catchUp(): Promise<void> {
    const [query, seen] = [this.opened(), this.data()];
    // The user has read why, and may have got through meanwhile.
    await this.record.reload({ quiet: true, needed: true });
    const data = this.data();
    if (!seen || !data || query !== this.opened()) return;
    tellOthersChanges(this.form, this.known(seen), this.known(data));
  }
}
