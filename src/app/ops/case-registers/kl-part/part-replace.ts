// Used by the gateway too: records and constants alone.
import type { AtmCase } from '../../frame/case-record';

/** The type of the CASEs whose machines get another banknote reader; several rules differ there. */
export const RETROFIT = '硬件改造(冠字号改造)';

export const ReplaceType = { BOTH: 0, REMOVED: 1, FITTED: 2 } as const;

/** The `replaceSource` of parts from a depot; for other sources no depot is asked for. */
export const FROM_DEPOT = 1;

/** Who had it with him: the engineer, or his car. */
export const StoreStatus = { ENGINEER: 10, CAR: 20 } as const;

/** A replaced part as it is entered. Yes and no are "Y" and "N", in `isLeftBank` 1 and 2. */
export interface PartReplace {
  partReplaceId: string;
  serverTime: string;
  workCode: string;
  workTypeAllName: string;
  serviceBranch: string;
  /** The id of the machine's model. */
  deviceModel: string;
  serial: string;
  /** Whose stock was used. */
  engineerId: string;
  /** A `ReplaceType`. */
  replaceType: number;
  /** Nothing was removed for it, as when a machine gets the part for the first time. */
  aloneUpConfirmResult: string;
  /** The bank keeps what was removed. */
  isLeftBank: number;
  partCode: string;
  partName: string;
  replaceTime: string;
  replaceSource: number;
  isVendorPart: string;
  isNeedReturn: string;
  /** A `StoreStatus`. */
  storeStatus: number;
  carNo: string;
  /** What was chosen from stock: depot, number and barcode, joined by "||". */
  selectNewPart: string;
  newPartId: string;
  /** As `selectNewPart`, for parts with a barcode alone. */
  selectNewBarCode: string;
  newBarCode: string;
  status: string;
  upDepot: string;
  downDepot: string;
  oldPartId: string;
  oldBarCode: string;
  /** The code that a machine with another banknote reader gets. */
  bar1codeReform: string;
  quantity: number | string;
  /** The removed part in whose place a vendor's part was fitted. */
  upPartId: string;
  replaceDesc: string;
  enablePriStockPart: string;
  /** "Y": the stock of engineers and cars can be looked through. */
  enablePriStockQuery: string;
}

/** A replaced part as the server lists it, with the names behind the codes. */
export interface PartReplaceRow {
  id: string;
  /** Can still be changed. */
  passed?: boolean;
  machineTypeName?: string;
  machineCode?: string;
  replaceType?: number;
  replaceTypeName?: string;
  isLeftBank?: number;
  aloneUpConfirmResult?: string;
  zcodeName?: string;
  replaceTime?: string;
  downDepotName?: string;
  oldPartId?: string;
  oldBarcode?: string;
  useSource?: number;
  useSourceName?: string;
  upDepotName?: string;
  newPartId?: string;
  newBarcode?: string;
  statusName?: string;
  bar1codeReform?: string;
  quantity?: number;
  replaceDesc?: string;
  ifException?: boolean;
  exceptionDesc?: string;
}

export interface LookupItem<Code = string> {
  code: Code;
  name: string;
}

/** "W": a waste part, "N": one without a number of its own; a part without an entry is an ordinary one. */
export interface PartTypeItem {
  partCode: string;
  value: string;
}

/** A removed part of the CASE, for which another one can have been fitted. */
export interface UpPartItem {
  id: string;
  zcodeName?: string;
  downDepotName?: string;
  quantity?: number;
  /** How many of them others were fitted for. */
  hasSelectQuantity?: number;
  oldPartId?: string;
  oldBarcode?: string;
}

/** What can be chosen in the form; several lists change while it is filled in. */
export interface PartLists {
  serialList?: string[] | null;
  engineerList?: LookupItem[] | null;
  replaceTypeList?: LookupItem<number>[] | null;
  replaceSourceList?: LookupItem<number>[] | null;
  partInfoList?: LookupItem[] | null;
  partTypeList?: PartTypeItem[] | null;
  partStatusList?: LookupItem[] | null;
  partStoreStatusList?: LookupItem<number>[] | null;
}

/** What the form begins with. */
export interface PartFormData extends PartLists {
  /** The user's id. */
  userId?: string;
  caseDto?: AtmCase | null;
  /** The server's clock. */
  currentTime?: string;
  depotInfoList?: LookupItem[] | null;
  bar1codeReform?: string;
  enablePriStockPart?: string;
  enablePriStockQuery?: string;
  /** The record that is to be changed. */
  partReplaceModDto?: { [Name in keyof PartReplace]?: PartReplace[Name] | null } | null;
}
