import { effect, inject, signal, untracked } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { onPageOpen } from '../../core/page-open';
import { PageRecord } from '../../core/page-record';
import { path, Server } from '../../core/server';
import { fillIn } from '../../shared/preset';

/**
 * What the screens have in common that take a CASE one step further:
 * `readonly step = new CaseStepPage<DelayData>('delay', this.form)`. What they show is loaded from
 * atmcase/… when the page opens; `known` gives what is then filled in, by the names of the fields.
 */
export class CaseStepPage<Data> {
  private readonly server = inject(Server);
  readonly workCode = signal('');
  readonly record = new PageRecord<Data>((options) =>
    this.server.get(path`/api/wendro/kl/atmcase/${this.endpoint}/${this.workCode()}`, options),
  );
  readonly data = this.record.data.asReadonly();

  constructor(
    private readonly endpoint: string,
    form: FormGroup,
    known: (data: Data) => object = () => ({}),
  ) {
    onPageOpen(({ workCode = '' }) => {
      this.workCode.set(workCode);
      form.reset();
      void this.record.open();
    });
    effect(() => {
      const data = this.data();
      if (data) untracked(() => fillIn(form, known(data)));
    });
  }
}
