import { computed, DestroyRef, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { fromEvent } from 'rxjs';
import { normalSerials } from '../../core/forms/entered-texts';
import { FormValidators } from '../../core/forms/form-validators';
import { live } from '../../core/forms/live';
import { WorkSysType } from '../../core/orders/work-order';
import { pageInFront } from '../../core/pages/leave-page';
import { once } from '../../core/pages/once';
import { onPageReturn } from '../../core/pages/page-open';
import { afterPaint } from '../../core/pages/waiting';
import { BaiduMapService } from '../../core/place/map.service';
import { loadedAhead } from '../../core/records/load-ahead';
import { askLater, Needed } from '../../core/records/needed';
import { PageRecord } from '../../core/records/page-record';
import { type CallOptions, Server } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import type { Choice } from '../../shared/custom-fields/choices-row';
import type { CustomFieldData } from '../../shared/custom-fields/custom-field';
import { enter, ownIn } from '../../shared/forms/entry-draft';
import { formNeeds, underWay } from '../../shared/forms/form-waits';
import { ConfigItem } from '../config/config-items';
import { MachineFields } from '../form/machine-fields';
import { WorkSelectorService } from '../pickers/work-selector.service';
import type { WorkDetail, WorkFeeImplementDto } from '../work-record';
import { type FinishEntries, finishFields } from './finish-fields';
import { FinishFiles } from './finish-files';
import { FinishNeeds } from './finish-needs';
import type { FinishRecord } from './finish-record';
import { FinishSignature } from './finish-signature';
import { entriesOfFinish, entriesOfRequest } from './stored-finish';
import { toFinishRecord } from './to-finish-record';

const { MAINTAIN, PATROL, INSTALL } = WorkSysType;
const deviceWork: readonly (number | undefined)[] = [MAINTAIN, PATROL, INSTALL];

const locateEvery = 30_000;

/** Which item lets the engineer add what; a branch he may always add, a customer never. */
const additions = {
  specification: 'FINISH_ALLOW_CREATE_SPECIFICATION',
  model: 'FINISH_ALLOW_CREATE_MODEL',
} as const;

/** What stands in the form, to be put back. */
export interface FinishDraft {
  entered: Partial<FinishEntries>;
  /** The names of those that the engineer has entered himself. */
  own: string[];
  customFields?: readonly CustomFieldData[];
  /** When the engineer had accepted the order. */
  acceptTime?: number;
}

/** What an engineer reports of an order that he has served: new, or to be mended after its check. */
@Service({ autoProvided: false })
export class FinishForm {
  private readonly server = inject(Server);
  private readonly loadNeeds = loadedAhead(inject(FinishNeeds).load);
  private readonly positions = inject(BaiduMapService);
  private readonly selectors = inject(WorkSelectorService);
  private readonly userService = inject(UserService);
  private readonly isInFront = pageInFront();

  readonly isEdit = !!inject(ActivatedRoute).snapshot.data['isEdit'];
  workId = '';
  /** What the order has filled in. It isn't kept, since it is loaded anew. */
  private prefilled: Record<string, unknown> = {};
  /** As long as it isn't known what the demander asks for, nothing can be entered. */
  readonly record = new PageRecord(
    (options) => this.loadNeeds(this.workId, options),
    ({ work }, kept?: FinishDraft) => this.begin(work, kept),
  );
  readonly work = computed(() => this.record.data()?.work);
  /** Whether the order is about a machine. */
  readonly isDeviceWork = computed(() => deviceWork.includes(this.work()?.workSysType));
  readonly serviceItemList = signal<readonly Choice[]>([]);
  /** How the corporation's own fields were filled in before. */
  readonly customFields = signal<readonly CustomFieldData[]>([]);
  /** The fees that are defined for such an order: they go back as the server offers them. */
  private readonly implementFees = new Needed<readonly WorkFeeImplementDto[]>([]);

  readonly files = new FinishFiles();
  readonly signature = new FinishSignature({
    contactPhone: () => this.form.controls.contactPhone.value,
    requireSign: () => this.isOn('FINISH_REQUIRE_CUSTOM_SIGN'),
  });
  readonly form = finishFields({
    isEdit: this.isEdit,
    isDeviceWork: this.isDeviceWork,
    isOn: (item) => this.isOn(item),
    signature: this.signature,
    files: this.files,
  });
  /** What the form holds, for the templates. */
  readonly entered = computed(() => live(this.form).getRawValue());
  readonly machine = new MachineFields(this.form.controls, {
    demanderCorp: () => this.work()?.demanderCorp,
    namesDemander: true,
    isServed: true,
    mayAdd: (entry) =>
      entry === 'specification' || entry === 'model'
        ? this.isOn(additions[entry])
        : entry === 'deviceBranch',
  });

  constructor() {
    const { warrantyMode, manDay, startTime, endTime, contactPhone } = this.form.controls;
    warrantyMode.valueChanges.subscribe(() => manDay.updateValueAndValidity());
    startTime.valueChanges.subscribe(() => endTime.updateValueAndValidity());
    contactPhone.valueChanges.subscribe(() => this.signature.phoneChange());

    formNeeds(this.form, () => this.files.fileConfigList.isThere());
    if (!this.isEdit) formNeeds(this.form, () => this.implementFees.isThere());
    const timer = setInterval(() => this.locate(), locateEvery);
    inject(DestroyRef).onDestroy(() => clearInterval(timer));
    // The engineer may have moved while he was on another page.
    onPageReturn(() => this.locate());
    fromEvent(document, 'visibilitychange')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.locate());
  }

  isOn(item: keyof typeof ConfigItem): boolean {
    return !!this.record.data()?.config.isOn(ConfigItem[item]);
  }

  /** As `isOn`, for what is only asked for in orders about a machine. */
  isRequire(item: keyof typeof ConfigItem): boolean {
    return this.isDeviceWork() && this.isOn(item);
  }

  /** `kept`: what was entered before the phone ended the app. */
  open(workId: string, kept: Promise<FinishDraft | undefined>): Promise<void> {
    this.workId = workId;
    return this.record.open({ kept });
  }

  private begin(work: WorkDetail, left?: FinishDraft): void {
    // An order that was handed back and has come again: what was entered is about the visit before.
    const isOld = !!left?.acceptTime && left.acceptTime !== work.acceptTime;
    const kept = isOld ? undefined : left;
    this.form.reset(this.isEdit ? entriesOfFinish(work) : entriesOfRequest(work));
    const prefilled = this.form.getRawValue();
    this.prefilled = prefilled;
    this.machine.begin(prefilled);
    if (this.isEdit) {
      this.files.openFinished(work);
      this.signature.open(work);
    } else {
      this.files.open(work, kept?.entered.pictures?.groups);
      this.signature.open();
      this.implementFees.open(askLater((options) => this.loadImplementFees(work, options)));
      const { finishAddress } = this.form.controls;
      void underWay(
        finishAddress,
        afterPaint().then(() => this.locate()),
      );
    }
    if (kept) {
      enter(this.form, kept.entered, kept.own);
      this.machine.restored();
      this.signature.restored();
    }
    this.customFields.set(kept?.customFields ?? work.customFieldDataList ?? []);
    void afterPaint().then(() => this.loadServiceItems({ needed: true }));
  }

  /** Called again when the user taps on the row while it has nothing to offer. */
  async loadServiceItems(options?: CallOptions): Promise<void> {
    const work = this.work();
    const reply = await this.server.post<{ id: string; name: string }[] | null>(
      '/api/wendro/service-item/list',
      { demanderCorp: work?.demanderCorp },
      options,
    );
    if (!reply || work !== this.work()) return;
    const items = reply.data ?? [];
    this.serviceItemList.set(
      items.map(({ id, name }) => ({ value: `${id}`, label: name, disabled: false })),
    );
  }

  private async loadImplementFees({ serviceCorp, demanderCorp }: WorkDetail, options: CallOptions) {
    const reply = await this.server.post<WorkFeeImplementDto[] | null>(
      '/api/wendro/work-fee-implement-define/listByWork',
      { serviceCorp, demanderCorp },
      options,
    );
    return reply && (reply.data ?? []);
  }

  private async locate(): Promise<void> {
    const { finishAddress } = this.form.controls;
    if (this.isEdit || !this.work() || finishAddress.dirty) return;
    // While nobody looks at the form, the phone needn't find out where it is.
    if (document.hidden || !this.isInFront()) return;
    await underWay(finishAddress, this.enterPlace());
  }

  /**
   * Enters the phone's place as the address of the finish, unless the engineer has chosen one, and as the
   * address of the site, if that has none.
   */
  private async enterPlace(): Promise<void> {
    const { finishAddress, address } = this.form.controls;
    const here = await this.positions.getPosInfo().catch(() => null);
    if (!here) return;
    if (finishAddress.pristine) finishAddress.setValue(here.addr);
    const isOpen = () => !address.value && address.pristine;
    if (!isOpen()) return;
    const { province: provinceName, cityName, district: districtName } = here;
    const known = await this.server.post('/api/uas/area/get', {
      provinceName,
      cityName,
      districtName,
    });
    if (known && isOpen()) address.setValue(districtName + here.street + here.streetNumber);
  }

  readonly openAddressSelector = once(async () => {
    const { finishAddress } = this.form.controls;
    const mayType = this.work()?.isSupplement === 'Y';
    const chosen = await this.selectors.createAddressSelector(mayType);
    if (!chosen) return;
    finishAddress.markAsDirty();
    finishAddress.setValue(chosen.address);
  });

  codeChange(): void {
    const { serials } = this.form.controls;
    serials.setValue(normalSerials(serials.value));
    this.machine.findDeviceInfo();
  }

  /** "张三， 李四," becomes "张三,李四". */
  helpNamesChange(): void {
    const { helpNames } = this.form.controls;
    const names = (helpNames.value ?? '').replace(/\s/g, '').split(/[,，]/);
    helpNames.setValue(names.filter(Boolean).join());
  }

  /** The field that has to be mended first. */
  failing(): AbstractControl | undefined {
    const { model, specification, finishAddress, serials, endTime, pictures } = this.form.controls;
    const demanded = this.isDeviceWork() ? [model, specification, finishAddress] : [];
    const first: [error: string, ...controls: AbstractControl[]][] = [
      ['required', ...demanded],
      ['coded', serials, model],
      ['order', endTime],
      ['tooMany', ...Object.values(pictures.controls.groups.controls)],
    ];
    return (
      first.flatMap(([error, ...controls]) => controls.filter((one) => one.hasError(error)))[0] ??
      FormValidators.firstFailing(this.form)
    );
  }

  /** What the engineer is asked before the finish is sent. */
  questions(): string[] {
    const { helpers } = this.form.getRawValue();
    const { workSignList = [] } = this.work() ?? {};
    const absent = helpers
      .filter(({ engineerId }) => !workSignList.some(({ operator }) => operator === engineerId))
      .map(({ engineerName }) => engineerName);
    return [
      !this.isEdit && absent.length ? `协同工程师${absent.join()}还未签到，是否继续提交？` : '',
      this.files.isComplete() ? '' : '上传附件不符合要求，是否之后补传',
    ].filter(Boolean);
  }

  /** `customFields`: as they stand in the form; while they aren't shown, as they were put back. */
  toDraft(customFields: readonly CustomFieldData[] = this.customFields()): FinishDraft {
    const { pictures: _pictures, ...fields } = this.form.getRawValue();
    const own = ownIn(this.form);
    // Without what the order has filled in.
    const entered = Object.entries(fields).filter(
      ([name, value]) => own.includes(name) || value !== this.prefilled[name],
    );
    return {
      entered: {
        ...Object.fromEntries(entered),
        pictures: this.files.entered(),
      },
      own,
      customFields,
      acceptTime: this.work()?.acceptTime,
    };
  }

  toRecord(customFields: CustomFieldData[]): FinishRecord {
    const work = this.work();
    if (!work) throw new Error('no order is open');
    return toFinishRecord(work, this.form.getRawValue(), {
      isEdit: this.isEdit,
      serviceCorp: this.userService.corpId() ?? '',
      implementFees: this.implementFees.value() ?? [],
      files: this.files.toRecord(),
      signature: this.signature.toRecord(),
      customFields,
    });
  }
}
