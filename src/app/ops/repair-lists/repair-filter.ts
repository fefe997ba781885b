import { FormGroup } from '@angular/forms';
import { text } from '../../core/forms/form-fields';
import { criteriaOf } from '../../shared/filter/criteria';
import type { RepairQuery } from '../frame/repair-record';

/** What the user narrows a list to; whatever he hasn't touched is null. */
export function newRepairFilter() {
  return new FormGroup({
    /** "yyyy-MM-dd" */
    reportTimeFrom: text(),
    reportTimeTo: text(),
    workStatuses: text(),
    dispatchWorkStatus: text(),
    bankCode: text(),
    bankName: text(),
    terminalNO: text(),
    deviceCode: text(),
    appType: text(),
    appNo: text(),
    repairId: text(),
  });
}

export type RepairFilter = ReturnType<typeof newRepairFilter>;

export function getRepairFilterParams(filter: RepairFilter): RepairQuery {
  const { bankName: _bankName, ...fields } = filter.getRawValue();
  return criteriaOf(fields);
}
