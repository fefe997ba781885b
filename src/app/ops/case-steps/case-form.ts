import { computed, effect, inject, untracked } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { take } from 'rxjs';
import { live } from '../../core/forms/live';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { PageRecord } from '../../core/records/page-record';
import { enter } from '../../shared/forms/entry-draft';
import { showField } from '../../shared/rows/show-field';
import {
  CaseLookups,
  softwareNames,
  softwares,
  type SoftVersionLists,
} from '../frame/case-lookups';
import { KlSelectorService } from '../frame/kl-selector.service';
import type { TextMap } from '../frame/options';
import {
  engineersIn,
  newCaseFields,
  type CaseChange,
  type CaseFailure,
  type CaseField,
  type CaseFieldChecks,
  type CaseValues,
} from './case-fields';
import {
  changeSoftUpdate,
  changeSubType,
  changeType,
  isProposed,
  type CaseFormKind,
} from './case-rules';

/** What a new CASE and the modification of one have in common: what they offer, and what follows from a choice. */
export abstract class CaseForm {
  protected readonly lookups = inject(CaseLookups);
  protected readonly selectors = inject(KlSelectorService);
  protected readonly messages = inject(MessageService);

  readonly form;
  readonly fields: Record<CaseField, FormControl<string | null>>;
  /** What the form holds, for the templates. */
  readonly entered;

  readonly workTypeList = new PageRecord<string[]>((options) => this.lookups.listCaseType(options));
  readonly trafficMap = new PageRecord<TextMap>((options) => this.lookups.listTraffic(options));
  readonly workSubTypeMap = new PageRecord<TextMap>((options) =>
    this.lookups.listCaseSubType(this.values.workType ?? '', this.kind.sends, options),
  );
  private readonly versions = new PageRecord<SoftVersionLists>((options) => {
    const { bankCode, modelId } = this.values;
    return this.lookups.listSoftVersion(bankCode ?? '', modelId ?? '', this.kind.sends, options);
  });

  readonly types = computed(() =>
    (this.workTypeList.data() ?? []).map((type) => ({ value: type, label: type })),
  );
  readonly subTypes = computed(() => this.kind.options(this.workSubTypeMap.data()));
  readonly traffics = computed(() => this.kind.options(this.trafficMap.data()));
  /** The four kinds of software with the versions of each. */
  readonly software = computed(() =>
    softwares.map((name) => {
      const versions = this.versions.data()?.[name] ?? [];
      const options = versions.map(({ versionId, versionName }) => {
        return { value: versionId, label: versionName };
      });
      const none = this.versions.data() ? this.kind.noVersion : [];
      return {
        label: softwareNames[name],
        control: this.fields[name],
        options: options.length ? options : none,
      };
    }),
  );

  constructor(
    readonly kind: CaseFormKind,
    checks: CaseFieldChecks,
  ) {
    this.form = newCaseFields(checks);
    this.fields = this.form.controls;
    this.entered = computed((): CaseValues => live(this.form).getRawValue());
    void this.workTypeList.open({ tell: true });
    void this.trafficMap.open();
    this.follow(
      () => this.entered().workType,
      () => this.workSubTypeMap.open(),
    );
    this.follow(
      () => {
        const entered = this.entered();
        const isUpgrade = entered.softUpdate === 'Y' && entered.bankCode;
        return isUpgrade && kind.versionsFollow.map((name) => entered[name]).join(' ');
      },
      () => this.versions.open(),
    );
  }

  /** Loads something as soon as there is what it depends on, and again when that changes. */
  protected follow(cause: () => string | null | undefined | false, load: () => unknown): void {
    const present = computed(cause);
    effect(() => {
      if (present()) untracked(load);
    });
  }

  get values(): CaseValues {
    return this.form.getRawValue();
  }

  workTypeChange(): void {
    this.followUp(changeType(this.values, this.kind));
  }

  workSubTypeChange(): void {
    const { workSubType } = this.values;
    const name = this.workSubTypeMap.data()?.[workSubType ?? ''];
    this.followUp(changeSubType(this.values, name));
  }

  softUpdateChange(): void {
    this.followUp(changeSoftUpdate(this.values, this.kind));
  }

  /** A request that the user has written himself stays. */
  private followUp(change: CaseChange): void {
    const { dirty, value } = this.fields.serviceRequest;
    const isOwn = dirty && !isProposed(value);
    this.choose(isOwn ? { ...change, serviceRequest: value } : change);
  }

  trafficChange(): void {
    // Nothing follows from it.
  }

  readonly openCustomSelector = once(async () => {
    const { serviceBranch, bankCode, bankName } = this.values;
    if (!serviceBranch) return this.messages.presentToast('请先选择服务站！');
    const chosen = await this.selectors.createCustomSubSelector({
      bankCode: bankCode ?? '',
      bankName: bankName ?? '',
      serviceBranch,
    });
    if (!chosen) return;
    // A site that was chosen first may be the customer's own.
    if (chosen.bankCode !== bankCode) this.choose(this.kind.ofCustomer);
    this.choose({
      customId: chosen.bankCode,
      bankCode: chosen.bankCode,
      bankName: chosen.bankName,
    });
  });

  readonly openDeviceBranchSelector = once(async () => {
    const { serviceBranch, bankCode, bankName, ...site } = this.values;
    if (!serviceBranch) return this.messages.presentToast('请先选择服务站！');
    const chosen = await this.selectors.createDeviceBranchSelector({
      branchId: site.deviceBranch ?? '',
      branchName: site.deviceBranchName ?? '',
      bankCode: bankCode ?? '',
      bankName: bankName ?? '',
      serviceBranch,
    });
    if (!chosen) return;
    const { branchId, branchName } = chosen;
    const isOther = branchId !== site.deviceBranch && branchName !== site.deviceBranchName;
    if (isOther) this.choose(this.kind.ofSite);
    this.choose({
      deviceBranch: branchId,
      deviceBranchName: branchName,
      isNewBranch: branchId ? 'N' : 'Y',
    });
    // The site's customer is shown even before the user has chosen one.
    if (this.kind.isNew && chosen.bankCode !== bankCode)
      this.choose({ bankCode: chosen.bankCode, bankName: chosen.bankName });
    this.siteChosen();
  });

  protected siteChosen(): void {
    // Nothing follows from it.
  }

  readonly openDeviceSelector = once(async () => {
    const { deviceBranch, deviceBranchName, bankCode, workType, ...machines } = this.values;
    if (!deviceBranchName) return this.messages.presentToast('请先选择设备网点！');
    if (!workType) return this.messages.presentToast('请先选择CASE类型！');
    const chosen = await this.selectors.createDeviceSelector(
      {
        deviceBranch: deviceBranch ?? '',
        deviceBranchName,
        customId: bankCode ?? '',
        deviceModel: { modelId: machines.modelId ?? '', modelName: machines.modelName ?? '' },
        serials: machines.serials ?? '',
        deviceCodes: machines.deviceCodes ?? '',
      },
      workType,
    );
    if (!chosen) return;
    const { deviceModel, serials = '', deviceCodes = '' } = chosen;
    const { modelId = '', modelName = '' } = deviceModel ?? {};
    this.choose({ deviceCodes });
    if (modelId === machines.modelId && serials === machines.serials) return;
    this.choose({ modelId, modelName, serials });
    // What was chosen was about other machines.
    this.fields.warrantyName.markAsPristine();
  });

  readonly openEngineerSelector = once(async () => {
    const chosen = await this.selectors.createEngineerMultipleSelector(engineersIn(this.values));
    if (!chosen) return;
    this.choose({
      engineers: chosen.map(({ engineerId }) => engineerId).join(),
      engineerNames: chosen.map(({ engineerName }) => engineerName).join(),
    });
  });

  /** Says what is wrong, and marks the field until any field changes, since another may be the cause. */
  refuse({ field, text }: CaseFailure): void {
    const control = this.fields[field];
    control.setErrors({ [control.value ? 'rule' : 'required']: true, explain: text });
    this.form.valueChanges.pipe(take(1)).subscribe(() => control.updateValueAndValidity());
    showField(control);
    void this.messages.presentToast(text);
  }

  /** Fills in fields as if the user had done it. */
  protected choose(change: CaseChange): void {
    enter(this.form, change);
  }
}
