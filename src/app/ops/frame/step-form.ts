import { effect, inject, signal, untracked, type Signal } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { onPageOpen, type PageQuery } from '../../core/page-open';
import { PageRecord } from '../../core/page-record';
import type { CallOptions } from '../../core/server';
import { EntryDraft } from '../../shared/entry-draft';
import { fillIn } from '../../shared/preset';

type Load<Data> = (
  query: PageQuery,
  options: CallOptions,
) => Promise<{ data?: Data | null } | undefined>;

/**
 * What the forms have in common that take a record one step further. The record is loaded when the
 * page opens; `known` gives what is then filled in, by the names of the fields. When it is loaded
 * again, after a step that was refused, whatever the user has entered stays, as it does when the phone
 * ends the app in the background.
 */
export class StepForm<Data> {
  /** With what the page was opened. */
  readonly opened = signal<PageQuery>({});
  readonly record: PageRecord<Data>;
  readonly data: Signal<Data | undefined>;
  readonly draft: EntryDraft;

  constructor(load: Load<Data>, form: FormGroup, known: (data: Data) => object = () => ({})) {
    this.record = new PageRecord((options) => load(this.opened(), options));
    this.data = this.record.data.asReadonly();
    const { routeConfig } = inject(ActivatedRoute);
    this.draft = new EntryDraft(form);
    onPageOpen((query) => {
      this.opened.set(query);
      void this.draft.restore(`${routeConfig?.path} ${JSON.stringify(query)}`);
      void this.record.open();
    });
    effect(() => {
      const data = this.data();
      if (data) untracked(() => fillIn(form, known(data)));
    });
  }

  /** After a refusal, to show what has changed. The user has read why, and may have got through meanwhile. */
  catchUp(): Promise<void> {
    return this.record.reload({ quiet: true });
  }
}
