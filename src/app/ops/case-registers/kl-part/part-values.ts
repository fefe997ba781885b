import { ReplaceType, RETROFIT, type PartReplace } from './part-replace';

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

export function hasStockQuery({ enablePriStockQuery }: Partial<PartValues>): boolean {
  return enablePriStockQuery === 'Y';
}
