import { hasAll } from '../../../core/sending/delivery';
import { toMinute } from '../../../core/texts/utils';
import type { PartFormData, PartReplaceRow } from './part-replace';
import { fitsPart, isRetrofit, removesPart, type PartField, type PartValues } from './part-values';

// Whether the server has what was entered: it keeps nothing of a section that the type hides.

const always: PartField[] = ['serial', 'replaceType', 'partCode', 'quantity', 'replaceDesc'];
const fitted: PartField[] = [
  'replaceSource',
  'newPartId',
  'newBarCode',
  'status',
  'isVendorPart',
  'isNeedReturn',
];
const removed: PartField[] = ['downDepot', 'oldPartId', 'oldBarCode'];

/** A new record, in the list. */
export function isListed(row: PartReplaceRow, values: PartValues): boolean {
  const fittedPart = { newPartId: values.newPartId, newBarcode: values.newBarCode };
  if (isRetrofit(values)) fittedPart.newBarcode = '';
  const removedPart = { oldPartId: values.oldPartId, oldBarcode: values.oldBarCode };
  return (
    isSameMinute(row.replaceTime, values.replaceTime) &&
    hasAll(row, {
      machineCode: values.serial,
      replaceType: values.replaceType,
      zcodeName: values.partName,
      quantity: values.quantity,
      ...(fitsPart(values) && fittedPart),
      ...(removesPart(values) && removedPart),
    })
  );
}

/** A changed record, as its form gets it. */
export function isStored(
  stored: PartFormData['partReplaceModDto'] = {},
  values: PartValues,
): boolean {
  const names = [
    ...always,
    ...(fitsPart(values) ? fitted : []),
    ...(removesPart(values) ? removed : []),
  ];
  return (
    isSameMinute(stored?.replaceTime, values.replaceTime) &&
    hasAll(stored ?? {}, Object.fromEntries(names.map((name) => [name, values[name]])))
  );
}

/** Not every list tells the time. */
function isSameMinute(time?: string | null, other?: string | null): boolean {
  return !time || toMinute(time) === toMinute(other);
}
