// Used by the gateway too: no imports.

/** A part of the bank's own that was replaced or repaired. */
export interface OrvbPartReplace {
  replaceId?: number;
  caseId?: string;
  deviceType?: string;
  deviceTypeName?: string;
  deviceCode?: string;
  /** 1: replaced, 2: repaired. */
  replaceType?: number;
  replaceTypeName?: string;
  moduleCode?: string;
  moduleCodeName?: string;
  replaceNote?: string;
}

/** What the register tells of its CASE. */
export interface OldCaseDto {
  ycaseid?: string;
  /** The serial numbers of the machines, joined by commas. */
  code?: string | null;
  /** Code and name of their model. */
  type1?: string;
  tname?: string;
  /** The service station's code. */
  ocode?: string;
}

/** What can be entered for a CASE. */
export interface OrvbPartChoices {
  oldCaseDto?: OldCaseDto | null;
  /** The names of the parts by their codes. */
  mapModuleCodeAndName?: Record<string, string> | null;
  /** The kind of machine. */
  smallClass?: string;
}
