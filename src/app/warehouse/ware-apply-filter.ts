import { FormControl, FormGroup } from '@angular/forms';
import { criteriaOf } from '../shared/filter/criteria';
import type { Demander } from '../work/lists/work-filter';
import type { WareApplyQuery } from './ware-apply';

export type WareApplyFilter = ReturnType<typeof newWareApplyFilter>;

/** What the user narrows the list to; null restricts nothing. */
export function newWareApplyFilter() {
  const text = () => new FormControl<string | null>(null);
  const status = () => new FormControl<number | null>(null);
  return new FormGroup({
    formCode: text(),
    checkWorkCode: text(),
    workCode: text(),
    demander: new FormControl<Demander | null>(null),
    customCorpName: text(),
    requestStatus: status(),
    consignStatus: status(),
    signStatus: status(),
    requestTimeStart: text(),
    requestTimeEnd: text(),
  });
}

export function getWareApplyFilterParams(filter: WareApplyFilter): WareApplyQuery {
  const { demander, ...fields } = filter.getRawValue();
  return criteriaOf({ ...fields, demanderCorp: demander && demander.demanderCorp });
}
