import type { SameNames } from '../../core/forms/same-names';
import { localDate } from '../../core/texts/utils';
import type { CustomFieldData } from '../../shared/custom-fields/custom-field';
import { listFiles } from '../work-files';
import type { WorkDetail, WorkFeeImplementDto } from '../work-record';
import type { FinishEntries } from './finish-fields';
import type { FinishFilesRecord, FinishRecord, FinishSignatureRecord } from './finish-record';

/** What stands in the form, by the server's names. What the form doesn't show goes back as it came. */
export function toFinishRecord(
  work: WorkDetail,
  entered: FinishEntries,
  more: {
    isEdit: boolean;
    serviceCorp: string;
    implementFees: readonly WorkFeeImplementDto[];
    files: FinishFilesRecord;
    signature: FinishSignatureRecord;
    customFields: CustomFieldData[];
  },
): FinishRecord {
  const {
    customer,
    serials: serial,
    deviceClass,
    specification,
    model,
    deviceBranch,
    district,
    helpers,
    fees,
    signature: _signature,
    pictures: _pictures,
    ...sameNames
  } = entered;
  const { isEdit, customFields } = more;
  // Without the list the stored fields stay, so one that was emptied is sent too.
  const hasFields = !!customFields.length || (isEdit && !!work.customFieldDataList?.length);
  return {
    ...(sameNames satisfies SameNames<FinishRecord, typeof sameNames>),
    workId: work.workId,
    ...(isEdit && { workType: work.workType }),
    workSysType: work.workSysType,
    demanderCorp: work.demanderCorp,
    customId: customer?.customId ?? null,
    customCorp: customer?.id ?? null,
    customCorpName: customer?.name ?? null,
    serviceCorp: more.serviceCorp,
    smallClass: deviceClass?.smallClassId ?? null,
    serial,
    specification: specification?.id ?? null,
    specificationName: specification?.name ?? null,
    brand: model?.brandId ?? null,
    model: model?.modelId ?? null,
    modelName: model?.modelName ?? null,
    deviceBranch: deviceBranch?.branchId ?? null,
    deviceBranchName: deviceBranch?.branchName ?? null,
    district: district?.areaCode ?? null,
    warranty: work.warranty ?? 0,
    togetherEngineers: helpers.map(({ engineerId }) => engineerId).join(),
    togetherEngineerList: helpers,
    serviceRequest: work.serviceRequest ?? null,
    serviceItem: entered.serviceItem ?? '',
    startTime: isoTime(entered.startTime),
    endTime: isoTime(entered.endTime),
    faultTypeList: null,
    usedWareList: isEdit ? [] : null,
    recycleWareList: isEdit ? [] : null,
    workFeeDto: fees?.workFee ?? work.workFeeDto ?? null,
    workFeeImplementDtoList: fees?.implementFeeList ?? more.implementFees,
    workPostDtoList: (isEdit && work.workPostDtoList) || [],
    finishTime: null,
    workFileList: listFiles(work.fileList),
    deviceDescription: isEdit ? undefined : entered.deviceDescription,
    ...more.signature,
    ...more.files,
    forFinishFile: isEdit ? more.files.forFinishFile : undefined,
    ...(hasFields && { customFieldDataList: customFields }),
  };
}

function isoTime(time: string | null): string | null {
  return time && localDate(time).toISOString();
}
