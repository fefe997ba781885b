import { when } from '../../core/forms/form-fields';
import { FormValidators } from '../../core/forms/form-validators';
import { toMinute } from '../../core/texts/utils';
import { hasSubTypes } from '../frame/case-lookups';
import { hasArrived, type AtmCase } from '../frame/case-record';
import type { CaseFailure, CaseField, CaseFieldChecks, CaseValues } from './case-fields';
import { lacksVersion } from './case-rules';

const { isValidDate, maxLengthByByte, required } = FormValidators;

/** A field that is needed only while the others hold something. */
function neededWhen(label: string, isSo: (values: CaseValues) => boolean) {
  return when(
    ({ parent }) => !!parent && isSo(parent.getRawValue() as CaseValues),
    required(label),
  );
}

const travels = ({ traffic }: CaseValues) => traffic !== 'H';

export const changedCaseChecks: CaseFieldChecks = {
  workType: [required('工单类型')],
  workSubType: [neededWhen('子类', ({ workType }) => hasSubTypes(workType))],
  customId: [required('客户')],
  deviceBranchName: [required('网点名称')],
  deviceCodes: [required('终端号')],
  newDeviceCode: [maxLengthByByte(150, '新终端编号')],
  faultTime: [required('故障时间')],
  traffic: [required('交通工具')],
  trafficNote: [
    maxLengthByByte(50, '交通说明'),
    neededWhen('交通说明', ({ traffic }) => traffic === 'B'),
  ],
  planGoTime: [neededWhen('预计出发时间', travels)],
  planArriveTime: [neededWhen('预计到达时间', travels)],
  goTime: [neededWhen('实际出发时间', travels)],
  softUpdate: [required('有无软件升级')],
  serviceRequest: [required('报修内容'), maxLengthByByte(500, '报修内容')],
  modNote: [maxLengthByByte(200, '修改原因')],
};

/** What a stored CASE doesn't have; a change would empty any other field that is missing below. */
type NotStored =
  | 'currentTime'
  | 'workOrderId'
  | 'isNewBranch'
  | 'ifBook'
  | 'bookTime'
  | 'engineerId'
  | 'engineerName'
  | 'modNote';
type StoredFields = Record<Exclude<CaseField, NotStored>, string | undefined>;

/** What the form begins with; `now` stands in for times that the CASE lacks. */
export function fieldsOf(work: AtmCase, now: string): StoredFields {
  return {
    serviceBranch: work.serviceBranch,
    serviceBranchName: work.serviceBranchName,
    customId: work.customId,
    bankCode: work.customId,
    bankName: work.customName,
    deviceBranch: work.deviceBranch,
    deviceBranchName: work.deviceBranchName,
    workType: work.workTypeName,
    workSubType: `${work.workSubType ?? ''}`,
    modelId: work.modelId,
    modelName: work.modelName,
    serials: work.serialNoWarranty,
    deviceCodes: work.deviceCode,
    newDeviceCode: work.newDeviceCode,
    warrantyName: work.warrantyName,
    faultTime: toMinute(work.faultTime) || now,
    reportTime: toMinute(work.reportTime) || now,
    traffic: work.traffic,
    trafficNote: work.trafficNote,
    planGoTime: toMinute(work.caseBelongCreateTime) || now,
    planArriveTime: toMinute(work.planArriveTime) || now,
    // Also "0000-00-00 00:00" means none.
    goTime: isValidDate(work.goTime) ? toMinute(work.goTime) : now,
    // A change doesn't make anybody arrive.
    signTime: hasArrived(work) ? toMinute(work.signTime) : undefined,
    softUpdate: work.workTypeName === '软件升级' ? 'Y' : work.softUpdate,
    softVersion: work.softVersion,
    spSoftVersion: work.spSoftVersion,
    bvSoftVersion: work.bvSoftVersion,
    otherSoftVersion: work.otherSoftVersion,
    engineers: work.engineers,
    engineerNames: work.engineerNames,
    serviceRequest: work.serviceRequest,
  };
}

/** For which of the changes a reason is asked for, in the order in which they are told. */
const explained: readonly [CaseField, string, (work: AtmCase) => string | undefined][] = [
  ['deviceBranchName', '网点名称', (work) => work.deviceBranchName],
  ['planGoTime', '预计出发时间', (work) => toMinute(work.caseBelongCreateTime)],
  ['planArriveTime', '预计到达时间', (work) => toMinute(work.planArriveTime)],
  ['serviceRequest', '报修内容', (work) => work.serviceRequest],
];

/** The first thing that was changed and needs a reason. */
export function changeToExplain(values: CaseValues, work: AtmCase): string | undefined {
  return explained.find(([field, , before]) => (values[field] ?? '') !== (before(work) ?? ''))?.[1];
}

/** What doesn't go together. */
export function changedCaseFailure(values: CaseValues, work: AtmCase): CaseFailure | undefined {
  const { planGoTime, planArriveTime, goTime, signTime } = values;
  const changed = values.modNote ? undefined : changeToExplain(values, work);
  if (changed) return { field: 'modNote', text: `${changed}已修改，请输入修改原因` };
  if (travels(values) && (planGoTime ?? '') > (planArriveTime ?? '')) {
    return { field: 'planGoTime', text: '【预计出发时间】不能大于【预计到达时间】' };
  }
  if (travels(values) && signTime && (goTime ?? '') > signTime) {
    return { field: 'goTime', text: '【实际出发时间】不能大于【实际到达时间】' };
  }
  if (lacksVersion(values)) {
    return { field: 'softVersion', text: '您修改的CASE有软件升级，请选择相应的软件升级版本' };
  }
  return undefined;
}

/** What is sent; the names of station and model are the CASE's own. */
export function toCaseModRequest(values: CaseValues, work: AtmCase, workCode: string) {
  return {
    workCode,
    createByApp: 'Y',
    inspectionRequired: '否',
    workTypeName: values.workType,
    workSubType: values.workSubType,
    serviceBranch: values.serviceBranch,
    serviceBranchName: work.serviceBranchName ?? '',
    customId: values.customId ?? '',
    deviceBranchName: values.deviceBranchName ?? '',
    warrantyName: values.warrantyName,
    modelId: values.modelId,
    modelName: work.modelName ?? null,
    serial: values.serials,
    deviceCode: values.deviceCodes,
    newDeviceCode: values.newDeviceCode,
    faultTime: values.faultTime,
    reportTime: values.reportTime,
    traffic: values.traffic,
    trafficNote: values.trafficNote,
    planGoTime: values.planGoTime,
    planArriveTime: values.planArriveTime,
    goTime: values.goTime,
    signTime: values.signTime,
    softUpdate: values.softUpdate,
    softVersion: values.softVersion,
    spSoftVersion: values.spSoftVersion,
    bvSoftVersion: values.bvSoftVersion,
    otherSoftVersion: values.otherSoftVersion,
    engineers: values.engineers,
    engineerNames: values.engineerNames,
    serviceRequest: values.serviceRequest,
    modNote: values.modNote,
  };
}
