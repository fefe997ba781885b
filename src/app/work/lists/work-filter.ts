import { signal, type WritableSignal } from '@angular/core';
import type { Choice } from '../../shared/filter/choice-row';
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

/** What the user narrows a list to; whatever is absent restricts nothing. */
export interface WorkFilter {
  checkWorkCode?: string;
  workCode?: string;
  demander?: Demander;
  deviceClass?: DeviceClass;
  workTypes?: readonly Choice[];
  workStatuses?: readonly Choice[];
  serviceModes?: readonly Choice[];
  serviceBranch?: ServiceBranch;
  engineer?: Engineer;
  province?: Partial<Province>;
  sources?: readonly Choice[];
  /** "yyyy-MM-dd" */
  startDate?: string;
  endDate?: string;
}

export function newWorkFilter(): WritableSignal<WorkFilter> {
  return signal({});
}

export function getWorkFilterParams(filter: WorkFilter): WorkQuery {
  const { checkWorkCode, workCode, startDate, endDate } = filter;
  return {
    checkWorkCode,
    workCode,
    demanderCorp: filter.demander?.demanderCorp,
    workStatuses: codesOf(filter.workStatuses),
    smallClassId: filter.deviceClass?.smallClassId,
    workTypes: codesOf(filter.workTypes),
    serviceModes: codesOf(filter.serviceModes),
    staffs: filter.engineer?.userId,
    serviceBranches: filter.serviceBranch?.branchId,
    sources: codesOf(filter.sources),
    startDate,
    endDate,
    provinceCode: filter.province?.value,
  };
}

function codesOf(choices?: readonly Choice[]): string | undefined {
  return choices?.map(({ code }) => code).join();
}
