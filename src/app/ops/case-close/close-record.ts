import type { CaseFinishData } from './close-data';
import type { CloseEntries } from './close-fields';
import { assembleDataFromMachineList, type MachineProperty } from './machine-property';

/** What closes a CASE on the server. */
export function toCloseRecord(
  workCode: string,
  data: CaseFinishData,
  entered: CloseEntries,
  machines: readonly MachineProperty[],
) {
  const { caseFinishDto: work = {}, caseDealMap, orvbImageMaxNum, enableOnlineBxFlag } = data;
  const caseFinishDto = {
    ...entered,
    dealWay: null,
    dealResultName: caseDealMap?.[entered.dealResultId ?? ''] ?? '',
    mobileFinish: 'Y',
    isMobile: 'Y',
    workCode,
    workTypeName: work.workTypeName,
    workSubType: work.workSubType,
    modelId: work.modelId,
    serial: work.serial,
    modTime: work.modTime,
    serviceBranch: work.serviceBranch,
    yoCodeDepot: work.serviceBranch,
    workStatusName: work.workStatusName,
    customId: work.customId,
    deviceCode: work.deviceCode,
    deviceBranchName: work.deviceBranchName,
    customName: work.customName,
    serviceBranchName: work.serviceBranchName,
    engineers: work.engineers,
    engineerNames: work.engineerNames,
  };
  return {
    ...assembleDataFromMachineList(machines),
    caseFinishDto,
    orvbImageMaxNum,
    uploadReceiptPicMaxNum: orvbImageMaxNum,
    enableOnlineBxFlag,
    hasPartReplace: work.isPartReplace,
    zbhl_kt: '',
  };
}
