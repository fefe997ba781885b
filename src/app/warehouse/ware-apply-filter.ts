import { FormGroup } from '@angular/forms';
import { choice, text } from '../core/forms/form-fields';
import { criteriaOf } from '../shared/filter/criteria';
import type { Demander } from '../work/lists/work-filter';
import type { WareApplyQuery } from './ware-apply';

export type WareApplyFilter = ReturnType<typeof newWareApplyFilter>;

/** What the user narrows the list to; null restricts nothing. */
export function newWareApplyFilter() {
  return new FormGroup({
    formCode: text(),
    checkWorkCode: text(),
    workCode: text(),
    demander: choice<Demander>(),
    customCorpName: text(),
    requestStatus: choice<number>(),
    consignStatus: choice<number>(),
    signStatus: choice<number>(),
    requestTimeStart: text(),
    requestTimeEnd: text(),
  });
}

export function getWareApplyFilterParams(filter: WareApplyFilter): WareApplyQuery {
  const { demander, ...fields } = filter.getRawValue();
  return criteriaOf({ ...fields, demanderCorp: demander && demander.demanderCorp });
}
