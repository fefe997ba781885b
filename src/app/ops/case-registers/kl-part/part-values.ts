import { ReplaceType, RETROFIT, type PartReplace, type PartTypeItem } from './part-replace';

export type PartField = keyof PartReplace;

/** What the form holds; null and "" are nothing, 0 is something. */
export type PartValues = { [Name in PartField]: PartReplace[Name] | null };

export function isRetrofit({ workTypeAllName }: Partial<PartValues>): boolean {
  return workTypeAllName === RETROFIT;
}

/** Whether a part is fitted: also as long as the type isn't known. */
export function fitsPart({ replaceType }: Partial<PartValues>): boolean {
  return replaceType !== ReplaceType.REMOVED;
}

export function removesPart({ replaceType }: Partial<PartValues>): boolean {
  return replaceType !== ReplaceType.FITTED;
}

/** "W": a waste part, "N": one without a number of its own; undefined for the ordinary ones. */
export function partTypeOf(
  { partCode }: Partial<PartValues>,
  partTypeList?: readonly PartTypeItem[] | null,
): string | undefined {
  const types = (partTypeList ?? [])
    .filter((item) => item.partCode === partCode)
    .map(({ value }) => value);
  return ['W', 'N'].find((type) => types.includes(type));
}

export function hasStockQuery({ enablePriStockQuery }: Partial<PartValues>): boolean {
  return enablePriStockQuery === 'Y';
}
