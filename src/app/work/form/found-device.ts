// Used by the gateway too: records alone, no imports.

/** A machine of the archive, with the place where it stands as far as that is known. */
export interface FoundDevice {
  deviceId: string;
  serial: string;
  demanderCorp: string;
  largeClassId?: string;
  largeClassName?: string;
  smallClassId?: string;
  smallClassName?: string;
  brandId?: string;
  brandName?: string;
  modelId?: string;
  modelName?: string;
  customId?: string;
  customCorp?: string;
  customCorpName?: string;
  branchId?: string;
  branchName?: string;
  contactName?: string;
  contactPhone?: string;
  address?: string;
  /** An area code. */
  district?: string;
  districtName?: string;
}
