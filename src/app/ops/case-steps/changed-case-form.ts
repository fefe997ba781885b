import { computed, effect, untracked } from '@angular/core';
import { PageRecord } from '../../core/page-record';
import type { Option } from '../../shared/rows/select-row';
import type { CaseBase } from '../frame/case-lookups';
import { CaseForm, needed } from './case-form';
import { changedCase, proposedWarranty } from './case-rules';
import { changedCaseChecks } from './changed-case';

/** A CASE while the user changes it. */
export class ChangedCaseForm extends CaseForm {
  private readonly base = new PageRecord<CaseBase>(() =>
    this.lookups.findCaseBase({ needed: true }),
  );
  /** What the type proposes, while the warranty can be chosen. */
  private readonly proposed = computed(() => proposedWarranty(this.entered().workType));
  readonly warrantyNameList = computed((): Option<string>[] =>
    this.proposed() ? this.kind.options(this.base.data()?.warrantyMap) : [],
  );

  constructor() {
    super(changedCase, changedCaseChecks);
    effect(() => {
      const proposed = this.proposed();
      if (!proposed) return;
      if (!this.base.data()) return void untracked(() => this.base.reload());
      const { warrantyName } = this.fields;
      if (!warrantyName.value) warrantyName.setValue(proposed);
    });
  }

  protected async machinesChosen(): Promise<void> {
    const { modelId, serials } = this.values;
    const reply = await this.lookups.findDevice(modelId ?? '', serials ?? '', needed);
    const isPresent = serials === this.values.serials && modelId === this.values.modelId;
    if (reply?.data && isPresent) {
      this.choose({ warrantyName: reply.data.warrantyStatus ?? null });
    }
  }
}
