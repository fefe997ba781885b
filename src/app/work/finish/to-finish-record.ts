import { localDate } from '../../core/utils';
import type { CustomFieldData } from '../../shared/custom-fields/custom-field';
import { listFiles } from '../work-files';
import type { WorkDetail, WorkFeeImplementDto } from '../work-record';
import type { FinishFields } from './finish-fields';
import type { FinishFilesRecord, FinishRecord, FinishSignatureRecord } from './finish-record';

type Entered = ReturnType<FinishFields['getRawValue']>;

/** The names that the server has for what stands in the form; what the form doesn't show goes back as it came. */
export function toFinishRecord(
  work: WorkDetail,
  entered: Entered,
  more: {
    isEdit: boolean;
    serviceCorp: string;
    implementFees: readonly WorkFeeImplementDto[];
    files: FinishFilesRecord;
    signature: FinishSignatureRecord;
    customFields: CustomFieldData[];
  },
): FinishRecord {
  const { customer, deviceClass, specification, model, deviceBranch, helpers, fees } = entered;
  const { isEdit, customFields } = more;
  // Without the list the stored fields stay, so one that was emptied is sent too.
  const hasFields = !!customFields.length || (isEdit && !!work.customFieldDataList?.length);
  return {
    workId: work.workId,
    ...(isEdit && { workType: work.workType }),
    workSysType: work.workSysType,
    checkWorkCode: entered.checkWorkCode,
    demanderCorp: work.demanderCorp,
    customId: customer?.customId ?? null,
    customCorp: customer?.id ?? null,
    customCorpName: customer?.name ?? null,
    serviceCorp: more.serviceCorp,
    smallClass: deviceClass?.smallClassId ?? null,
    serial: entered.serials,
    specification: specification?.id ?? null,
    specificationName: specification?.name ?? null,
    brand: model?.brandId ?? null,
    model: model?.modelId ?? null,
    modelName: model?.modelName ?? null,
    deviceBranch: deviceBranch?.branchId ?? null,
    deviceBranchName: deviceBranch?.branchName ?? null,
    district: entered.district?.areaCode ?? null,
    zone: entered.zone,
    contactName: entered.contactName,
    contactPhone: entered.contactPhone,
    address: entered.address,
    warranty: work.warranty ?? 0,
    warrantyMode: entered.warrantyMode,
    manDay: entered.manDay,
    togetherEngineers: helpers.map(({ engineerId }) => engineerId).join(),
    togetherEngineerList: helpers,
    helpNames: entered.helpNames,
    serviceRequest: work.serviceRequest ?? null,
    serviceItem: entered.serviceItem ?? '',
    workFeeStatus: entered.workFeeStatus,
    startTime: isoTime(entered.startTime),
    endTime: isoTime(entered.endTime),
    solved: entered.solved,
    description: entered.description,
    faultTypeList: null,
    usedWareList: isEdit ? [] : null,
    recycleWareList: isEdit ? [] : null,
    faultCode: entered.faultCode,
    workFeeDto: fees?.workFee ?? work.workFeeDto ?? null,
    workFeeImplementDtoList: fees?.implementFeeList ?? more.implementFees,
    workPostDtoList: (isEdit && work.workPostDtoList) || [],
    finishTime: null,
    workFileList: listFiles(work.fileList),
    ...(!isEdit && { deviceDescription: entered.deviceDescription }),
    satisfaction: entered.satisfaction,
    finishAddress: entered.finishAddress,
    totalKilometers: entered.totalKilometers,
    ...more.signature,
    ...more.files,
    ...(hasFields && { customFieldDataList: customFields }),
  };
}

function isoTime(time: string | null): string | null {
  return time && localDate(time).toISOString();
}
