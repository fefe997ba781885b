import { hasAll } from '../../core/sending/delivery';
import { Utils } from '../../core/texts/utils';
import { isKnown } from '../pickers/picker-records';
import { implementFeesOf } from '../work-info';
import type { WorkDetail } from '../work-record';
import type { FinishEntries } from './finish-fields';
import type { FinishFilesRecord, FinishSignatureRecord } from './finish-record';

/** Names each field, since a corrected finish empties on the server whatever it leaves out. */
type StoredEntries = {
  [Name in Exclude<keyof FinishEntries, 'signature' | 'pictures'>]: FinishEntries[Name] | undefined;
};

/** What a finish starts with: the order as it was placed. */
export function entriesOfRequest(work: WorkDetail) {
  const { customId = '', customCorp = '', customCorpName, smallClass, brand, deviceBranch } = work;
  const { largeClassId = '', largeClassName = '', smallClassName, specification = '' } = work;
  const { specificationName, brandName = '', model: modelId, modelName, district } = work;
  const { deviceBranchName = '', contactName, contactPhone, address, districtName = '' } = work;
  return {
    checkWorkCode: work.checkWorkCode,
    customer: customCorpName ? { customId, id: customCorp, name: customCorpName } : null,
    serials: work.serial,
    deviceClass: isKnown(smallClass)
      ? { largeClassId, largeClassName, smallClassId: smallClass, smallClassName }
      : null,
    specification: specificationName ? { id: specification, name: specificationName } : null,
    model:
      isKnown(brand) || modelName ? { brandId: brand ?? '', brandName, modelId, modelName } : null,
    deviceBranch: deviceBranchName
      ? { branchId: deviceBranch ?? '', branchName: deviceBranchName }
      : null,
    district: district ? { areaCode: district, locate: districtName } : null,
    zone: work.zone,
    contactName,
    contactPhone,
    address,
    warrantyMode: work.warrantyMode,
    helpers: work.togetherEngineerList,
    workFeeStatus: 1,
    description: work.description,
    faultCode: work.faultCode,
    deviceDescription: work.deviceDescription,
    totalKilometers: textOf(work.totalKilometers),
  } satisfies Partial<FinishEntries>;
}

/** What was entered with the finish, to be mended. */
export function entriesOfFinish(work: WorkDetail): StoredEntries {
  const { workFeeDto } = work;
  return {
    ...entriesOfRequest(work),
    manDay: textOf(work.manDay),
    helpNames: work.helpNames,
    serviceItem: work.serviceItem,
    fees: {
      workFee: {
        otherFee: workFeeDto?.otherFee ?? 0,
        wareUseFee: workFeeDto?.wareUseFee ?? 0,
        otherFeeNote: workFeeDto?.otherFeeNote ?? '',
      },
      implementFeeList: implementFeesOf(work),
    },
    workFeeStatus: work.workFeeStatus,
    startTime: timeOf(work.startTime),
    endTime: timeOf(work.endTime),
    solved: work.solved,
    description: work.finishDescription,
    satisfaction: work.satisfaction,
    finishAddress: work.finishAddress,
  };
}

/** Whether an order has the pictures that were sent, and no others, and the signature. */
export function hasPictures(
  work: WorkDetail,
  { files, fileConfigListMap, signatureStatus }: FinishFilesRecord & FinishSignatureRecord,
): boolean {
  const { finishFileList = [], fileGroupList = [] } = work;
  const stored = [
    ...finishFileList.map(({ fileId }) => fileId),
    ...fileGroupList.flatMap(({ fileList }) => fileList ?? []),
  ];
  const sent = [...files.split(','), ...Object.values(fileConfigListMap).flat()];
  const isSame = stored.sort().join() === sent.filter(Boolean).sort().join();
  return isSame && hasAll(work, { signatureStatus });
}

function textOf(number?: number): string | null {
  return number === undefined ? null : `${number}`;
}

/** With its seconds, which stay as long as nobody changes the time. */
function timeOf(time?: number): string | null {
  return time ? Utils.fmtYMDHMS(new Date(time)) : null;
}
