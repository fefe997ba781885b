// Used by the gateway too: no imports.

/** A storage medium that was taken out of a machine and handed to the bank's staff. */
export interface OrvbMedia {
  replaceId?: number;
  caseId?: string;
  deviceType?: string;
  deviceTypeName?: string;
  deviceCode?: string;
  /** 1: the medium was replaced; the rest holds for that alone. */
  isReplaceMedia?: number | string;
  medName?: string;
  medSN?: string;
  /** The number of the bank's man who has received it. */
  handoverUser?: string;
  mediaConfirmName?: string;
}

/** The CASE of a new entry. */
export interface MediaCase {
  ycaseid?: string;
  /** The arrival. */
  sddatetime?: string;
  /** The serial numbers of the machines, joined by commas. */
  code?: string | null;
  /** Code and name of their model. */
  type1?: string;
  tname?: string;
}
