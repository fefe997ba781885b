import { computed, inject, Service } from '@angular/core';
import { FormControl, FormGroup, type ValidatorFn } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import type { AttachmentFile } from '../../core/files/file';
import { amountIn, normalSerials, serialsIn } from '../../core/forms/entered-texts';
import { checkAgain, choice, coded, named, requiredWhen, text } from '../../core/forms/form-fields';
import { FormValidators } from '../../core/forms/form-validators';
import { live } from '../../core/forms/live';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { keepLoading } from '../../core/records/keep-loading';
import { Needed } from '../../core/records/needed';
import { type CallOptions, Server } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { toKeep } from '../../shared/attachments/unsent';
import { enter, ownIn } from '../../shared/forms/entry-draft';
import { formNeeds } from '../../shared/forms/form-waits';
import { ConfigItem, workAddDataItemIdList } from '../config/config-items';
import { DataConfigService, neededConfig } from '../config/data-config.service';
import { MachineFields } from '../form/machine-fields';
import type {
  CustomCorp,
  DemanderCorp,
  DeviceBranchInfo,
  DeviceClass,
  DeviceModel,
  DeviceSpecification,
  ServiceRequestInfo,
} from '../pickers/picker-records';
import { WorkSelectorService } from '../pickers/work-selector.service';
import { fillTemplate, requestSummary } from './request-texts';
import { SupplementFields } from './supplement-fields';
import type { WorkType } from './work-request';

const { isInt, max, maxLength, phoneOrMobile, required } = FormValidators;

/** What has to be chosen anew for another demander. */
const ofDemander = [
  'workType',
  'customer',
  'deviceClass',
  'specification',
  'model',
  'deviceBranch',
  'district',
  'contactName',
  'contactPhone',
  'address',
  'warranty',
  'serviceRequest',
] as const;

/** A new work order while the user fills it in. */
@Service({ autoProvided: false })
export class RequestForm {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly userService = inject(UserService);
  private readonly selectors = inject(WorkSelectorService);
  private readonly dataConfigService = inject(DataConfigService);

  private readonly kind = inject(ActivatedRoute).snapshot.data;
  /** A service company reports for one of its demanders, a demander for himself. */
  readonly choosesDemander = !!this.kind['choosesDemander'];
  /** An engineer enters a job that he has done without an order: then there is more to tell. */
  readonly supplement = this.kind['isSupplement'] ? new SupplementFields() : undefined;
  private opening = Promise.resolve();
  private readonly workTypes = new Needed<readonly WorkType[]>([]);
  readonly workTypeList = computed(() => this.workTypes.value() ?? []);
  /** What the demander has switched on. */
  readonly config = neededConfig((config) => {
    checkAgain(this.form);
    this.setCheckWorkTemplate(config.text(ConfigItem.CHECK_WORK_CODE_TEMPLATE));
  });

  /** What is chosen from the demander's own records belongs in `ofDemander` too. */
  private readonly controls = {
    checkWorkCode: text(
      this.limit(20, '委托单号'),
      requiredWhen(() => this.isOn('WORK_ADD_REQUIRE_CHECK_WORK_CODE'), '委托单号'),
    ),
    workType: text(required('工单类型')),
    demander: choice<DemanderCorp>(required('委托商')),
    customer: choice<CustomCorp>(
      required('客户名称'),
      named(({ name }: CustomCorp) => name, maxLength(50, '客户名称')),
    ),
    deviceNum: new FormControl<string | null>('1', [
      required('设备数量'),
      isInt('设备数量'),
      max(99, '设备数量'),
    ]),
    deviceClass: choice<DeviceClass>(),
    specification: choice<DeviceSpecification>(
      named(({ name }: DeviceSpecification) => name, this.limit(50, '设备规格名称')),
    ),
    deviceBranch: choice<DeviceBranchInfo>(
      requiredWhen(() => this.isOn('WORK_ADD_REQUIRE_DEVICE_BRANCH'), '设备网点'),
      named(({ branchName }: DeviceBranchInfo) => branchName, maxLength(50, '网点名称')),
    ),
    district: choice<{ areaCode: string; locate: string }>(required('行政区划')),
    zone: new FormControl<number | null>(1),
    contactName: text(required('联系人'), maxLength(20, '联系人')),
    contactPhone: text(required('联系电话'), phoneOrMobile('联系电话'), maxLength(20, '联系电话')),
    address: text(...(this.supplement ? [required('详细地址')] : []), maxLength(200, '详细地址')),
    warranty: new FormControl<number | null>(0),
    warrantyMode: new FormControl<number | null>(20),
    priority: choice<number>(),
    solution: text(),
    requireSolveTime: text(),
    bookTimeEnd: text(),
    faultTime: text(),
    faultCode: text(maxLength(50, '故障代码')),
    basicServiceFee: new FormControl<string | null>(this.supplement ? null : '0', [
      requiredWhen(() => this.isOn('WORK_ADD_NEED_QUOTE'), '费用报价'),
    ]),
    fileList: new FormControl<AttachmentFile[] | null>(this.supplement ? [] : null),
    deviceDescription: text(this.limit(100, '设备描述')),
    supplement: this.supplement?.form ?? new FormGroup({}),
    serviceRequest: choice<ServiceRequestInfo>(named(requestSummary, required('服务请求'))),
    serials: text(
      coded('出厂序列号必须含有字母或数字', (entered: string) => serialsIn(normalSerials(entered))),
    ),
    model: choice<DeviceModel>(
      named(({ modelName }: DeviceModel) => modelName, this.limit(100, '设备型号名称')),
      coded('设备型号必须含有字母或数字', ({ modelName }: DeviceModel) =>
        modelName ? [modelName] : [],
      ),
    ),
  };
  /** In the order in which a submit names what is missing. */
  readonly form = new FormGroup(this.supplement ? demanderFirst(this.controls) : this.controls);

  /** What the form holds, for the templates. */
  readonly entered = computed(() => live(this.form).getRawValue());
  /** The platform's kind of the chosen work type. */
  readonly sysType = computed(
    () => this.workTypeList().find(({ id }) => id === this.entered().workType)?.sysType,
  );

  readonly machine = new MachineFields(this.form.controls, {
    demanderCorp: () => this.demanderCorp(),
    namesDemander: this.choosesDemander,
    isServed: !!this.supplement,
    mayAdd: (entry) =>
      (!!this.supplement && (entry === 'customer' || entry === 'deviceBranch')) ||
      this.isOn(additions[entry]),
  });

  constructor() {
    const { corpId, currentCorp } = this.userService;
    const { shortName: name = '' } = currentCorp();
    if (!this.choosesDemander) this.enterDemander({ id: corpId() ?? '', name });
    else this.opening = keepLoading((options) => this.initDemanderCorp(options));
    this.needs(() => this.config.isThere());
    this.needs(() => this.workTypes.isThere());
  }

  /** Names what the form can't be sent without, once there is a demander. */
  needs(isThere: () => Promise<boolean>): void {
    formNeeds(this.form, async () => {
      await this.opening;
      return !this.demanderCorp() || isThere();
    });
  }

  /** What stands in the form, and which of it the user has entered himself. */
  toDraft(): RequestDraft {
    const { form, supplement } = this;
    const own = [...ownIn(form), ...(supplement ? ownIn(supplement.form) : [])];
    return { entered: toKeep(form) as RequestEntries, own };
  }

  /** Goes on with what was entered before the phone ended the app. */
  restore({ entered, own }: RequestDraft): void {
    const { demander, supplement } = entered;
    if (demander && demander.id !== this.demanderCorp()) this.enterDemander(demander);
    enter(this.form, entered, own);
    if (this.supplement) enter(this.supplement.form, supplement, own);
    this.machine.restored();
  }

  private limit(length: number, label: string): ValidatorFn {
    return this.supplement ? () => null : maxLength(length, label);
  }

  isOn(item: keyof typeof ConfigItem): boolean {
    return !!this.config.value()?.isOn(ConfigItem[item]);
  }

  private demanderCorp(): string | undefined {
    return this.form.controls.demander.value?.id;
  }

  /** The first demander, unless the user has already chosen one. */
  private async initDemanderCorp(options: CallOptions): Promise<void> {
    const serviceCorp = this.supplement && this.userService.corpId();
    const reply = await this.server.post<
      { demanderCorp: string; demanderCorpName: string }[] | null
    >(
      '/api/wendro/demander-service/demander/list',
      { enabled: 'Y', serviceCorp },
      { ...options, tell: true },
    );
    const first = reply?.data?.at(0);
    if (!first || this.demanderCorp()) return;
    this.enterDemander({ id: first.demanderCorp, name: first.demanderCorpName });
  }

  readonly openDemanderCorpSelector = once(async () => {
    const { demander, checkWorkCode, basicServiceFee } = this.form.controls;
    const chosen = await this.selectors.createDemanderSelector(demander.value ?? undefined);
    if (!chosen) return;
    this.machine.forget();
    for (const name of ofDemander) this.form.controls[name].reset();
    if (this.supplement) this.form.patchValue({ zone: 1, warrantyMode: 20 });
    basicServiceFee.setValue('0');
    checkWorkCode.markAsPristine();
    this.enterDemander(chosen);
    demander.markAsDirty();
  });

  private enterDemander(demander: DemanderCorp): void {
    this.form.controls.demander.setValue(demander);
    this.openWorkTypes(demander.id);
    this.config.open((options) =>
      this.dataConfigService.getCorpConfigData(demander.id, workAddDataItemIdList, options),
    );
    checkAgain(this.form);
  }

  private openWorkTypes(demanderCorp: string): void {
    this.workTypes.open((options) => this.loadWorkTypes(demanderCorp, options));
  }

  private async loadWorkTypes(demanderCorp: string, options: CallOptions) {
    const reply = await this.server.post<WorkType[] | null>(
      '/api/wendro/work-type/list',
      { demanderCorp: this.choosesDemander ? demanderCorp : undefined, enabled: 'Y' },
      options,
    );
    return reply && (reply.data ?? []);
  }

  /** For a tap on the row while it has nothing to offer. */
  async initWorkType(): Promise<void> {
    const demanderCorp = this.demanderCorp();
    if (!demanderCorp) await this.messages.presentToast('请先选择委托商！');
    else if (!this.workTypes.value()) await this.workTypes.isThere();
    // The server has refused to tell the work types: they are asked for again.
    else this.openWorkTypes(demanderCorp);
  }

  /** What the user has typed while the template was loading stays. */
  private setCheckWorkTemplate(template: string): void {
    const { checkWorkCode } = this.form.controls;
    const isTyped = checkWorkCode.dirty && checkWorkCode.value;
    if (template && !isTyped && !this.supplement)
      checkWorkCode.setValue(fillTemplate(template, new Date()));
  }

  /** Corrects the typed serial numbers, and the number of devices with them. */
  codeChange(): void {
    const { serials, deviceNum } = this.form.controls;
    const normal = normalSerials(serials.value);
    const each = serialsIn(normal);
    if (each.some((serial) => serial.trim().length > 50)) {
      void this.messages.presentToast('出厂序列号：单个长度需小于等于50！');
      return;
    }
    deviceNum.setValue(`${each.length}`);
    serials.setValue(normal);
    this.machine.findDeviceInfo();
  }

  /** There are at least as many devices as serial numbers. */
  deviceNumChange(): void {
    const { serials, deviceNum } = this.form.controls;
    const { length } = serialsIn(serials.value);
    if (length >= Number(deviceNum.value || 1)) deviceNum.setValue(`${length}`);
  }

  checkBasicFee(): void {
    const { basicServiceFee } = this.form.controls;
    basicServiceFee.setValue(`${amountIn(basicServiceFee.value)}`);
  }

  readonly openServiceRequestSelector = once(async () => {
    const { serviceRequest } = this.form.controls;
    const sysType = this.sysType();
    if (!sysType) return this.messages.presentToast('请先选择工单类型！');
    const chosen = await this.selectors.createServiceRequestSelector(sysType, {
      ...serviceRequest.value,
      demanderCorp: this.demanderCorp(),
    });
    if (chosen) enter(this.form, { serviceRequest: chosen });
  });
}

type First = Record<'demander' | 'checkWorkCode' | 'workType' | 'deviceNum', unknown>;

/** The rows above the machine, from top to bottom, before the others. */
function demanderFirst<Controls extends First>(controls: Controls): Controls {
  const { demander, checkWorkCode, workType, deviceNum } = controls;
  return Object.assign({ demander, checkWorkCode, workType, deviceNum }, controls);
}

/** What the form holds. */
export type RequestEntries = ReturnType<RequestForm['form']['getRawValue']>;

/** What is kept while the app is in the background; `own`: the names of what the user has entered himself. */
export interface RequestDraft {
  entered: RequestEntries;
  own: string[];
}

/** The configuration items that let the user add an entry of his own. */
const additions = {
  customer: 'WORK_ADD_ALLOW_CREATE_CUSTOM',
  deviceBranch: 'WORK_ADD_ALLOW_CREATE_DEVICE_BRANCH',
  specification: 'WORK_ADD_ALLOW_CREATE_SPECIFICATION',
  model: 'WORK_ADD_ALLOW_CREATE_MODEL',
} as const;
