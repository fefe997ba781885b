import { amountIn } from '../../core/entered-texts';
import { localDate } from '../../core/utils';
import type { CustomFieldData } from '../../shared/custom-fields/custom-field';
import type { RequestEntries } from './request-form';
import type { WorkRequest } from './work-request';

/** The names that the server has for what the user has entered. */
export function toWorkRequest(
  entered: RequestEntries,
  customFields: CustomFieldData[],
): WorkRequest {
  const { customer, specification, model, deviceBranch, serviceRequest, fileList } = entered;
  const { basicServiceFee } = entered;
  return {
    checkWorkCode: entered.checkWorkCode,
    workType: entered.workType,
    demanderCorp: entered.demander?.id,
    customId: customer?.customId,
    customCorp: customer?.id,
    customCorpName: customer?.name ?? null,
    source: 1,
    deviceNum: Number(entered.deviceNum),
    serials: entered.serials ?? undefined,
    smallClass: entered.deviceClass?.smallClassId,
    specification: specification?.id,
    specificationName: specification?.name ?? null,
    brand: model?.brandId,
    model: model?.modelId,
    modelName: model?.modelName ?? null,
    deviceBranch: deviceBranch?.branchId,
    deviceBranchName: deviceBranch?.branchName ?? null,
    district: entered.district?.areaCode ?? null,
    zone: entered.zone,
    contactName: entered.contactName,
    contactPhone: entered.contactPhone,
    address: entered.address,
    warranty: entered.warranty,
    warrantyMode: entered.warrantyMode,
    priority: entered.priority ?? undefined,
    solution: entered.solution ?? undefined,
    requireSolveTime: isoTime(entered.requireSolveTime),
    serviceRequest: serviceRequest?.serviceRequest,
    faultTypeList: serviceRequest?.faultType,
    bookTimeEnd: isoTime(entered.bookTimeEnd),
    faultTime: isoTime(entered.faultTime),
    faultCode: entered.faultCode,
    basicServiceFee: basicServiceFee === null ? undefined : amountIn(basicServiceFee),
    files: fileList?.map(({ id }) => id).join(),
    fileList: fileList ?? undefined,
    deviceDescription: entered.deviceDescription,
    customFieldDataList: customFields.length ? customFields : undefined,
  };
}

function isoTime(time: string | null): string | undefined {
  return time ? localDate(time).toISOString() : undefined;
}
