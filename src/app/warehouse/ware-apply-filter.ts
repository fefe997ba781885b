import { FormControl, FormGroup } from '@angular/forms';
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

/** A text that was emptied again is sent, as is the number 0; what was never entered isn't. */
export function getWorkFilterParams(filter: WareApplyFilter): WareApplyQuery {
  const { demander, ...entered } = filter.getRawValue();
  const query = { ...entered, demanderCorp: demander && demander.demanderCorp };
  return Object.fromEntries(
    Object.entries(query).map(([name, value]) => [name, value ?? undefined]),
  );
}
