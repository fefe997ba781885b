import { computed, effect, untracked } from '@angular/core';
import { live } from '../../core/forms/live';
import { Needed } from '../../core/records/needed';
import type { CallOptions } from '../../core/server/server';
import { formNeeds } from '../../shared/forms/form-waits';
import type { Option } from '../../shared/rows/option';
import type { CaseBase } from '../frame/case-lookups';
import { Proposal } from '../frame/proposal';
import { CaseForm } from './case-form';
import { changedCase, proposedWarranty } from './case-rules';
import { changedCaseChecks } from './changed-case';

/** A CASE while the user changes it. */
export class ChangedCaseForm extends CaseForm {
  /** What the type proposes, while the warranty can be chosen. */
  private readonly proposed = computed(() => proposedWarranty(this.entered().workType));
  private readonly base = new Needed<CaseBase>({}, () => {
    const { warrantyName } = this.fields;
    if (!warrantyName.value) warrantyName.setValue(this.proposed() ?? null);
  });
  readonly warrantyNameList = computed((): Option<string>[] =>
    this.proposed() ? this.kind.options(this.base.value()?.warrantyMap) : [],
  );

  /** Machines that the user has chosen, as long as he hasn't said himself how their warranty is. */
  private readonly machines = computed(() => {
    const { modelId, serials, warrantyName } = this.fields;
    const isOther = live(serials).dirty && live(warrantyName).pristine;
    return isOther && `${live(modelId).value} ${serials.value}`;
  });
  private readonly warranty = new Proposal<string | null>(this.fields.warrantyName, (state) =>
    this.choose({ warrantyName: state }),
  );

  constructor() {
    super(changedCase, changedCaseChecks);
    formNeeds(this.form, async () => !this.proposed() || this.base.isThere());
    this.follow(this.proposed, () =>
      this.base.open(async (options) => {
        const reply = await this.lookups.findCaseBase(options);
        return reply && (reply.data ?? {});
      }),
    );
    effect(() => {
      const isAsked = !!this.machines();
      untracked(() =>
        isAsked
          ? this.warranty.find((options) => this.findWarranty(options))
          : this.warranty.forget(),
      );
    });
  }

  private async findWarranty(options: CallOptions) {
    const { modelId, serials } = this.values;
    const reply = await this.lookups.findDevice(modelId ?? '', serials ?? '', options);
    return reply && (reply.data?.warrantyStatus ?? this.proposed() ?? null);
  }
}
