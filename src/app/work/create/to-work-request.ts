import { amountIn } from '../../core/forms/entered-texts';
import type { SameNames } from '../../core/forms/same-names';
import { localDate } from '../../core/texts/utils';
import type { CustomFieldData } from '../../shared/custom-fields/custom-field';
import type { RequestEntries } from './request-form';
import type { WorkRequest } from './work-request';

/** What the user has entered, by the server's names. */
export function toWorkRequest(
  entered: RequestEntries,
  customFields: CustomFieldData[],
): WorkRequest {
  const {
    demander,
    customer,
    deviceNum,
    deviceClass,
    specification,
    model,
    deviceBranch,
    district,
    serviceRequest,
    basicServiceFee,
    fileList,
    supplement: _supplement,
    ...sameNames
  } = entered;
  return {
    ...(sameNames satisfies SameNames<WorkRequest, typeof sameNames>),
    demanderCorp: demander?.id,
    customId: customer?.customId,
    customCorp: customer?.id,
    customCorpName: customer?.name ?? null,
    source: 1,
    deviceNum: Number(deviceNum),
    serials: entered.serials ?? undefined,
    smallClass: deviceClass?.smallClassId,
    specification: specification?.id,
    specificationName: specification?.name ?? null,
    brand: model?.brandId,
    model: model?.modelId,
    modelName: model?.modelName ?? null,
    deviceBranch: deviceBranch?.branchId,
    deviceBranchName: deviceBranch?.branchName ?? null,
    district: district?.areaCode ?? null,
    priority: entered.priority ?? undefined,
    solution: entered.solution ?? undefined,
    requireSolveTime: isoTime(entered.requireSolveTime),
    serviceRequest: serviceRequest?.serviceRequest,
    faultTypeList: serviceRequest?.faultType,
    bookTimeEnd: isoTime(entered.bookTimeEnd),
    faultTime: isoTime(entered.faultTime),
    basicServiceFee: basicServiceFee === null ? undefined : amountIn(basicServiceFee),
    files: fileList?.map(({ id }) => id).join(),
    fileList: fileList ?? undefined,
    customFieldDataList: customFields.length ? customFields : undefined,
  };
}

function isoTime(time: string | null): string | undefined {
  return time ? localDate(time).toISOString() : undefined;
}
