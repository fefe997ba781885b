import { FormGroup } from '@angular/forms';
import { text, when } from '../../core/forms/form-fields';
import { FormValidators } from '../../core/forms/form-validators';
import { toMinute } from '../../core/texts/utils';
import { serverNow } from '../frame/server-now';
import type { CloseAsks } from './close-asks';
import type { CaseFinishData } from './close-data';

const { maxLengthByByte, phoneOrMobile, required } = FormValidators;

export type CloseEntries = ReturnType<ReturnType<typeof closeFields>['getRawValue']>;

/** What an engineer enters to close a CASE, in the order in which a submit names what is missing. */
export function closeFields(asks: () => CloseAsks) {
  const requiredIf = (ask: keyof CloseAsks, label: string) =>
    when(() => !!asks()[ask], required(label));
  return new FormGroup({
    needOrvbImage: text(requiredIf('needOrvbImage', '银行是否要求上传设备照片')),
    newModelId: text(requiredIf('firstCase', '新机器型号')),
    newSerial: text(requiredIf('firstCase', '新制造号')),
    newDeviceCode: text(maxLengthByByte(150, '新终端编号')),
    manMade: text(),
    faultCode: text(
      requiredIf('fault', '故障代码域'),
      when(() => !asks().fault, maxLengthByByte(50, '故障代码域')),
    ),
    faultModuleId: text(requiredIf('fault', '故障模块')),
    goTime: text(required('实际出发时间')),
    signTime: text(required('实际到达时间')),
    startTime: text(required('开始维护时间')),
    endTime: text(required('实际完成时间')),
    serviceRequest: text(required('报修内容')),
    escort: text(maxLengthByByte(12, '行方陪同人员统一认证号')),
    escortName: text(required('行方陪同人员姓名'), maxLengthByByte(50, '行方陪同人员姓名')),
    escortPhone: text(
      required('行方陪同人员联系电话'),
      maxLengthByByte(20, '行方陪同人员联系电话'),
      phoneOrMobile('行方陪同人员联系电话'),
    ),
    traceRequired: text(required('是否跟单')),
    traceRule: text(),
    otherTraceRule: text(maxLengthByByte(100, '其他分类')),
    dealResultId: text(),
    unRelatedNote: text(
      requiredIf('unRelatedNote', '未关联工单说明'),
      when(() => asks().unRelatedNote, maxLengthByByte(500, '未关联工单说明')),
    ),
    finishNote: text(required('关闭说明'), maxLengthByByte(500, '关闭说明')),
    isPartReplace: text(),
    modNote: text(maxLengthByByte(200, '修改说明')),
    needReceiptPic: text(),
  });
}

/** What the form takes over as it was known. */
const knownBefore = [
  'newDeviceCode',
  'faultCode',
  'faultModuleId',
  'serviceRequest',
  'escort',
  'escortName',
  'escortPhone',
  'traceRule',
  'otherTraceRule',
  'dealResultId',
  'unRelatedNote',
  'finishNote',
  'isPartReplace',
] as const;

/** What the form begins with; a time that isn't known yet is now. */
export function initForm(data: CaseFinishData, asks: CloseAsks): Partial<CloseEntries> {
  const { caseFinishDto: work = {} } = data;
  const isLockRetrofit = work.workTypeAllName === '硬件改造(动态密码锁改造)' && asks.isOrvbCase;
  const now = serverNow();
  const timeOf = (time?: string) => (FormValidators.isValidDate(time) ? toMinute(time) : now);
  return {
    ...Object.fromEntries(knownBefore.map((name) => [name, work[name]])),
    // Where photos must be, there is nothing to choose.
    needOrvbImage: data.mustUploadOrvbImageFlag ? '是' : null,
    newModelId: asks.firstCase ? work.modelId : null,
    newSerial: asks.firstCase ? work.serial : null,
    goTime: timeOf(work.goTime),
    signTime: timeOf(work.signTime),
    startTime: timeOf(work.signTime),
    endTime: timeOf(work.endTime),
    traceRequired: asks.traceRequired,
    needReceiptPic: asks.receipts ? 'Y' : '',
    ...(isLockRetrofit && { isPartReplace: 'Y' }),
  };
}
