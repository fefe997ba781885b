import { type AbstractControl, FormControl, FormGroup, type ValidatorFn } from '@angular/forms';
import { normalSerials, serialsIn } from '../../core/forms/entered-texts';
import { choice, coded, named, requiredWhen, text, when } from '../../core/forms/form-fields';
import { FormValidators } from '../../core/forms/form-validators';
import { localDate, toMinute } from '../../core/texts/utils';
import type { AreaSelection } from '../../shared/pickers/area/city-picker.service';
import type { ConfigItem } from '../config/config-items';
import type { EnteredFees } from '../parts-fees/fee-rows';
import {
  type CustomCorp,
  type DeviceBranchInfo,
  type DeviceClass,
  type DeviceModel,
  type DeviceSpecification,
  newEntryId,
} from '../pickers/picker-records';
import type { Helper } from '../work-record';
import type { FinishFiles } from './finish-files';
import type { FinishSignature } from './finish-signature';

const { intOrFloat, max, maxLength, phoneOrMobile, required } = FormValidators;

/** What the checks depend on; they run for the first time while the fields are made. */
export interface FinishContext {
  /** A finish that is mended after its check. */
  isEdit: boolean;
  /** Whether the order is about a machine; others need no data of one. */
  isDeviceWork(): boolean;
  isOn(item: keyof typeof ConfigItem): boolean;
  signature: FinishSignature;
  files: FinishFiles;
}

export type FinishEntries = ReturnType<ReturnType<typeof finishFields>['getRawValue']>;

/** What an engineer enters of a finished order, in the order in which a submit names what is missing. */
export function finishFields(context: FinishContext) {
  const { isEdit, isDeviceWork, isOn } = context;
  /** For what the demander may ask for. In an order about a machine the message has other words. */
  const demanded = (item: keyof typeof ConfigItem, label: string): ValidatorFn =>
    when(
      () => isOn(item),
      (control) =>
        required(label)(control) && {
          required: true,
          explain: `${label}${isDeviceWork() ? '不能为空' : ':为必填项'}`,
        },
    );

  const deviceClass = choice<DeviceClass>(requiredWhen(isDeviceWork, '设备类型'));
  const serials = text(
    when(() => !isDeviceWork(), maxLength(50, '出厂序列号')),
    requiredWhen(isDeviceWork, '出厂序列号'),
    coded('出厂序列号必须含有字母或数字', (entered: string) => serialsIn(normalSerials(entered))),
  );

  return new FormGroup({
    checkWorkCode: text(maxLength(20, '委托单号')),
    customer: choice<CustomCorp>(
      named(({ name }: CustomCorp) => name, required('客户名称')),
      named(({ name }: CustomCorp) => name, maxLength(50, '客户名称')),
    ),
    ...(isEdit ? { serials, deviceClass } : { deviceClass, serials }),
    specification: choice<DeviceSpecification>(
      named(({ name }: DeviceSpecification) => name, maxLength(50, '设备规格名称')),
      demanded('FINISH_REQUIRE_SPECIFICATION', '设备规格'),
    ),
    model: choice<DeviceModel>(
      named(({ modelName }: DeviceModel) => modelName, maxLength(100, '设备型号名称')),
      coded('设备型号必须含有字母或数字', ({ modelName }: DeviceModel) =>
        modelName ? [modelName] : [],
      ),
      named(
        ({ modelName }: DeviceModel) => modelName,
        demanded('FINISH_REQUIRE_MODEL', '设备型号'),
      ),
      named(
        ({ brandId }: DeviceModel) => (brandId === newEntryId ? '' : brandId),
        demanded('FINISH_REQUIRE_BRAND', '设备品牌'),
      ),
    ),
    deviceBranch: choice<DeviceBranchInfo>(
      named(({ branchName }: DeviceBranchInfo) => branchName, maxLength(50, '网点名称')),
    ),
    district: choice<Pick<AreaSelection, 'areaCode' | 'locate'>>(required('行政区划')),
    zone: choice<number>(requiredWhen(isDeviceWork, '分布')),
    contactName: text(required('联系人'), maxLength(20, '联系人')),
    contactPhone: text(required('联系电话'), phoneOrMobile('联系电话'), maxLength(20, '联系电话')),
    address: text(maxLength(200, '详细地址')),
    warrantyMode: choice<number>(),
    manDay: text(
      ...[required('人天'), max(99999, '人天'), intOrFloat('人天')].map((check) =>
        when((control) => beside(control, 'warrantyMode') === personDays, check),
      ),
    ),
    helpers: new FormControl<Helper[]>([], { nonNullable: true }),
    helpNames: text(maxLength(50, '外部协同人员')),
    /** Ids joined by commas. */
    serviceItem: text(),
    fees: choice<EnteredFees>(),
    workFeeStatus: choice<number>(required('费用录入完成')),
    startTime: text(required('服务开始时间')),
    endTime: text(required(isEdit ? '服务结束时间' : '服务完成时间'), afterStart),
    solved: text(required('是否解决')),
    description: text(...(isEdit ? [] : [required('服务情况')]), maxLength(500, '服务情况')),
    faultCode: text(maxLength(50, '故障代码')),
    deviceDescription: text(maxLength(100, '设备描述')),
    signature: context.signature.form,
    satisfaction: choice<number>(required('客户满意度')),
    finishAddress: text(demanded('FINISH_REQUIRE_FINISH_ADDRESS', '完成地址')),
    totalKilometers: text(max(999999, '总公里数'), intOrFloat('总公里数')),
    pictures: context.files.form,
  });
}

/** The maintenance mode that is charged by days. */
export const personDays = 30;

/** To the minute, as the times are shown. */
const afterStart: ValidatorFn = (control) => {
  const start = beside(control, 'startTime') as string | null;
  const end = control.value as string | null;
  return start && end && localDate(toMinute(end)) <= localDate(toMinute(start))
    ? { order: true, explain: '服务完成时间不能早于或等于服务开始时间' }
    : null;
};

function beside({ parent }: AbstractControl, name: string): unknown {
  return parent?.get(name)?.value;
}
