import type { CaseFinishData } from './close-data';

/** Types whose follow-up is always classified by the rules of "是". */
const traceWorkTypeNameList = [
  '安装',
  '维护',
  'PM',
  '软件升级',
  '监控维护',
  '硬件改造',
  '检修检查',
];

/** Types in which parts may have been replaced. */
const needIfPartReplaceWorkTypeList = ['巡检', 'PM', '监控维护', '维护', '检修检查', '硬件改造'];

export type CloseAsks = ReturnType<typeof closeAsks>;

/** What the closing form asks for, by the CASE and the server's flags. */
export function closeAsks(data: CaseFinishData) {
  const { caseFinishDto: work = {}, orvbTopBankCode, deviceInfoMap = {}, curDeviceMap } = data;
  const { workTypeName: type = '', customId = '', modelId, serial } = work;
  const codeExists = !!modelId && !!serial;
  const isOrvbCase = !!orvbTopBankCode && customId.includes(orvbTopBankCode);
  /** The rows of `MachineAnswers`. */
  const machineRows = {
    firstCase: !!data.firstCaseFlag,
    ifShowNewDeviceCode: type === '安装' && (isOrvbCase || !!data.enableOnlineBxFlag),
    dealWay: !!data.inspectTypeFlag && codeExists,
    videoMonitor: ['PM', '安装'].includes(type) && codeExists,
    showNeedPaste:
      type === 'PM' &&
      codeExists &&
      Object.values(data.pasteBarcodeMap ?? {}).some((v) => v !== ''),
    showSoftVersion:
      codeExists && Object.keys(deviceInfoMap).some((key) => curDeviceMap?.[key]?.hasExist === 1),
  };
  return {
    isOrvbCase,
    needOrvbImage: !!data.needOrvbImageFlag,
    ...machineRows,
    ofMachines: Object.values(machineRows).includes(true),
    reader: type === '安装' && codeExists,
    /** The module at fault. */
    fault: type === '维护' && work.workSubType === 1,
    traceRequired: type === '物理到位' ? '否' : '是',
    /** Whose rules classify the follow-up; not always those that `traceRequired` names. */
    traceRules: work.traceRequired === '是' || traceWorkTypeNameList.includes(type) ? '是' : '否',
    partReplace: needIfPartReplaceWorkTypeList.includes(type),
    orvbParts: type === '维护' && isOrvbCase,
    unRelatedNote: !!data.enableQmxBxFlag && !!data.faultTypeFlag && !data.ifExistFaultRepair,
    receipts: !!data.enableUploadReceiptPic,
  };
}

/** As long as nothing has loaded, nothing is asked for. */
export const noAsks = closeAsks({});
