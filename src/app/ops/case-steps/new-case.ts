import { FormValidators } from '../../core/forms/form-validators';
import { hasSubTypes } from '../frame/case-lookups';
import {
  engineersIn,
  type CaseFailure,
  type CaseField,
  type CaseFieldChecks,
  type CaseValues,
} from './case-fields';
import { lacksVersion } from './case-rules';

const { getLengthByte, maxLengthByByte, required } = FormValidators;

export const newCaseChecks: CaseFieldChecks = {
  serviceBranch: [required('服务站')],
  customId: [required('客户名称')],
  deviceBranchName: [required('设备网点')],
  workType: [required('CASE类型')],
  ifBook: [required('是否预约')],
  traffic: [required('交通工具')],
  trafficNote: [maxLengthByByte(50, '交通说明')],
  softUpdate: [required('软件升级')],
  serviceRequest: [required('报修内容'), maxLengthByByte(500, '报修内容')],
};

type Test = (values: CaseValues) => string | false;

const needs =
  (field: CaseField, label: string, isSo: (values: CaseValues) => boolean = () => true): Test =>
  (values) =>
    isSo(values) && !values[field] && `${label}:为必填项`;
const travels = ({ traffic }: CaseValues) => traffic !== 'H';

/** What each field alone can't tell, in the order in which it is told. */
const tests: readonly [CaseField, Test][] = [
  [
    'workSubType',
    ({ workType, workSubType }) =>
      hasSubTypes(workType) && !workSubType && `【${workType}】类型CASE子类:为必填项`,
  ],
  [
    'serials',
    ({ serials }) => {
      const long = (serials ?? '')
        .trim()
        .split(',')
        .find((serial) => getLengthByte(serial) > 30);
      return !!long && `制造号[${long}]:长度(当前${getLengthByte(long)})需小于等于30`;
    },
  ],
  ['bookTime', needs('bookTime', '预约时间', ({ ifBook }) => ifBook === 'Y')],
  ['faultTime', needs('faultTime', '故障时间')],
  ['planGoTime', needs('planGoTime', '预计出发时间', travels)],
  ['planArriveTime', needs('planArriveTime', '预计到达时间', travels)],
  [
    'planArriveTime',
    (values) =>
      travels(values) &&
      values.planGoTime === values.planArriveTime &&
      '不是现场CASE，【预计到达时间】不能等于【预计出发时间】',
  ],
  [
    'planGoTime',
    (values) =>
      travels(values) &&
      (values.planGoTime ?? '') > (values.planArriveTime ?? '') &&
      '【预计出发时间】不能大于【预计到达时间】',
  ],
  ['signTime', needs('signTime', '实际到达时间', ({ traffic }) => traffic === 'H')],
  ['trafficNote', needs('trafficNote', '交通说明', ({ traffic }) => traffic === 'B')],
  [
    'softVersion',
    (values) => lacksVersion(values) && '您新建的CASE有软件升级，请选择相应的软件升级版本',
  ],
];

export function newCaseFailure(values: CaseValues): CaseFailure | undefined {
  for (const [field, test] of tests) {
    const text = test(values);
    if (text) return { field, text };
  }
  return undefined;
}

/** What is sent. */
export function toCaseAddRequest(values: CaseValues) {
  // The CASE's own engineer isn't listed twice, even if he was chosen again.
  const own = { engineerId: values.engineerId ?? '', engineerName: values.engineerName ?? '' };
  const others = engineersIn(values).filter(({ engineerId }) => engineerId !== own.engineerId);
  const engineers = [own, ...others].filter(({ engineerId }) => engineerId);
  return {
    createByApp: 'Y',
    workStatus: '开启',
    currentTime: values.currentTime,
    workOrderId: values.workOrderId,
    serviceBranch: values.serviceBranch,
    customId: values.customId,
    isNewBranch: values.isNewBranch,
    deviceBranchName: values.deviceBranchName,
    workType: values.workType,
    workSubType: values.workSubType,
    modelId: values.modelId,
    deviceCodes: values.deviceCodes,
    serials: values.serials,
    warrantyName: values.warrantyName,
    ifBook: values.ifBook,
    bookTime: values.bookTime,
    faultTime: values.faultTime,
    reportTime: values.reportTime,
    planGoTime: values.planGoTime,
    planArriveTime: values.planArriveTime,
    actualArriveTime: values.signTime,
    traffic: values.traffic,
    trafficNote: values.trafficNote,
    softUpdate: values.softUpdate,
    softVersion: values.softVersion,
    spSoftVersion: values.spSoftVersion,
    bvSoftVersion: values.bvSoftVersion,
    otherSoftVersion: values.otherSoftVersion,
    engineers: engineers.map(({ engineerId }) => engineerId).join(),
    engineerNames: engineers.map(({ engineerName }) => engineerName).join(),
    serviceRequest: values.serviceRequest,
    inspectionRequired: '否',
  };
}

export type CaseAddRequest = ReturnType<typeof toCaseAddRequest>;
