import { FormGroup } from '@angular/forms';
import { choice, text } from '../../core/forms/form-fields';
import type { Chip } from '../../shared/filter/chips-row';
import { codesOf, criteriaOf } from '../../shared/filter/criteria';
import type { ServiceBranch } from '../../shared/pickers/service-branch-picker';
import type { DeviceClass } from '../pickers/picker-records';
import type { WorkQuery } from '../work-record';
import type { Engineer } from './filter-engineer-picker';
import type { Province } from './filter-province-picker';

export interface Demander {
  /** 0: all. */
  demanderCorp: string | number;
  demanderCorpName: string;
}

export type WorkFilter = ReturnType<typeof newWorkFilter>;

/** What the user narrows a list to; null restricts nothing. */
export function newWorkFilter() {
  return new FormGroup({
    checkWorkCode: text(),
    workCode: text(),
    demander: choice<Demander>(),
    deviceClass: choice<DeviceClass>(),
    workTypes: choice<readonly Chip[]>(),
    workStatuses: choice<readonly Chip[]>(),
    serviceModes: choice<readonly Chip[]>(),
    serviceBranch: choice<ServiceBranch>(),
    engineer: choice<Engineer>(),
    province: choice<Partial<Province>>(),
    sources: choice<readonly Chip[]>(),
    /** "yyyy-MM-dd" */
    startDate: text(),
    endDate: text(),
  });
}

export function getWorkFilterParams(filter: WorkFilter): WorkQuery {
  const { demander, deviceClass, serviceBranch, engineer, province, ...fields } =
    filter.getRawValue();
  return criteriaOf({
    ...fields,
    demanderCorp: demander?.demanderCorp,
    smallClassId: deviceClass?.smallClassId,
    workTypes: fields.workTypes && codesOf(fields.workTypes),
    workStatuses: fields.workStatuses && codesOf(fields.workStatuses),
    serviceModes: fields.serviceModes && codesOf(fields.serviceModes),
    serviceBranches: serviceBranch?.branchId,
    staffs: engineer?.userId,
    provinceCode: province?.value,
    sources: fields.sources && codesOf(fields.sources),
  });
}
