import { FormControl, FormGroup } from '@angular/forms';
import { criteriaOf } from '../../shared/filter/criteria';
import type { RepairQuery } from '../frame/repair-record';

/** What the user narrows a list to; whatever he hasn't touched is null. */
export function newRepairFilter() {
  return new FormGroup({
    /** "yyyy-MM-dd" */
    reportTimeFrom: field(),
    reportTimeTo: field(),
    workStatuses: field(),
    dispatchWorkStatus: field(),
    bankCode: field(),
    bankName: field(),
    terminalNO: field(),
    deviceCode: field(),
    appType: field(),
    appNo: field(),
    repairId: field(),
  });
}

export type RepairFilter = ReturnType<typeof newRepairFilter>;

export function getRepairFilterParams(filter: RepairFilter): RepairQuery {
  const { bankName: _bankName, ...fields } = filter.getRawValue();
  return criteriaOf(fields);
}

function field() {
  return new FormControl<string | null>(null);
}
