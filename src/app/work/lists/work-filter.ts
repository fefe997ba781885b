import { FormGroup } from '@angular/forms';
import { choice, text } from '../../core/form-fields';
import type { Choice } from '../../shared/filter/choice-row';
import { criteriaOf } from '../../shared/filter/criteria';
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
    workTypes: choice<readonly Choice[]>(),
    workStatuses: choice<readonly Choice[]>(),
    serviceModes: choice<readonly Choice[]>(),
    serviceBranch: choice<ServiceBranch>(),
    engineer: choice<Engineer>(),
    province: choice<Partial<Province>>(),
    sources: choice<readonly Choice[]>(),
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
    workTypes: codesOf(fields.workTypes),
    workStatuses: codesOf(fields.workStatuses),
    serviceModes: codesOf(fields.serviceModes),
    serviceBranches: serviceBranch?.branchId,
    staffs: engineer?.userId,
    provinceCode: province?.value,
    sources: codesOf(fields.sources),
  });
}

function codesOf(choices: readonly Choice[] | null): string | undefined {
  return choices?.map(({ code }) => code).join();
}
