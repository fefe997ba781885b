// Used by the gateway too: records alone.

/**
 * By what the archive is searched. What was never set is absent; what the user has taken back is
 * null or empty.
 */
export interface DeviceArchiveQuery {
  demanderCorp?: string | null;
  customId?: string | null;
  branchId?: string | null;
  largeClassId?: string | null;
  largeClassName?: string | null;
  smallClassId?: string | null;
  smallClassName?: string | null;
  brandId?: string | null;
  brandName?: string;
  modelId?: string | null;
  modelName?: string;
  /** "yyyy-MM-dd" */
  warrantyEndDateStart?: string;
  warrantyEndDateEnd?: string;
  serial?: string;
}

/** A machine of the archive. */
export interface DeviceArchiveRecord {
  deviceId?: string;
  largeClassName?: string;
  smallClassName?: string;
  specificationName?: string;
  brandName?: string;
  modelName?: string;
  serial?: string;
  /** The number that its owner has given it. */
  deviceCode?: string;
  description?: string;
  customCorpName?: string;
  branchName?: string;
  provinceName?: string;
  cityName?: string;
  districtName?: string;
  address?: string;
  contactName?: string;
  contactPhone?: string;
  warrantyStartDate?: string | number;
  warrantyEndDate?: string | number;
  demanderCorpName?: string;
  serviceCorpName?: string;
  serviceBranchName?: string;
  workManagerName?: string;
}

/** A customer of a corporation, or the corporation itself. */
export interface DemanderCustom {
  /** The number 0 for the corporation itself. */
  customId: string | number;
  customCorp: string;
  customCorpName: string;
}

/** Where a customer's machines stand. */
export interface DeviceBranchRecord {
  branchId: string;
  branchName: string;
  customCorpName?: string;
  areaName?: string;
  contactName?: string;
  contactPhone?: string;
  address?: string;
  description?: string;
}

/** By what branches are searched. */
export interface DeviceBranchQuery {
  customId?: string | number;
  customCorp?: string;
  /** 0: those that belong to no other; absent: all. */
  upperBranchId?: string | number;
  matchFilter?: string;
  /** Whose branches are searched while no customer is named. */
  customOrCorpIdList?: (string | number)[];
  enabled?: string;
}
