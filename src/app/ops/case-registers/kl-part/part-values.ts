import {
  ReplaceType,
  RETROFIT,
  StoreStatus,
  type PartFormData,
  type PartReplace,
  type PartTypeItem,
} from './part-replace';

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

/** What belongs to the CASE, and what the server has set. */
export function valuesOfCase(data: PartFormData): Partial<PartValues> {
  const { caseDto, engineerList, enablePriStockPart = '', enablePriStockQuery = '' } = data;
  const retrofit = caseDto?.workTypeAllName === RETROFIT;
  const hasStock = enablePriStockQuery === 'Y';
  return {
    workCode: caseDto?.workCode,
    workTypeAllName: caseDto?.workTypeAllName,
    serviceBranch: caseDto?.serviceBranch,
    deviceModel: caseDto?.modelId,
    enablePriStockPart,
    enablePriStockQuery,
    ...(hasStock && engineerList?.length === 1 && { engineerId: engineerList[0].code }),
    ...(retrofit && { quantity: 1 }),
  };
}

/** What a new record begins with. */
export function newValues(data: PartFormData): Partial<PartValues> {
  const { caseDto, userId, serialList, engineerList, enablePriStockQuery, bar1codeReform } = data;
  const hasStock = enablePriStockQuery === 'Y';
  const isEngineer = engineerList?.some(({ code }) => code === userId);
  return {
    quantity: 1,
    aloneUpConfirmResult: 'N',
    isLeftBank: 2,
    ...(serialList?.length === 1 && { serial: serialList[0] }),
    ...(caseDto?.workTypeAllName === RETROFIT && { bar1codeReform }),
    ...(hasStock && { storeStatus: StoreStatus.ENGINEER }),
    ...(hasStock && isEngineer && { engineerId: userId }),
  };
}
