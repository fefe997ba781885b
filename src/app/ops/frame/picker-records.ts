/** What the screens of the maker's module and its pickers hand each other. */

/** A service station. */
export interface ServiceBranch {
  branchId: string;
  branchName: string;
  corpId?: string;
  /** Whether the user has this one alone. */
  isLimit?: boolean;
}

export interface Engineer {
  engineerId: string;
  engineerName: string;
  mobile?: string;
  account?: string;
  corpId?: string;
  /** Whose engineers are offered; all when left out. */
  serviceBranch?: string;
}

export interface Manager {
  userId: string;
  userName: string;
}

/** A bank: the code of a head office has three characters, and a branch's begins with them. */
export interface Custom {
  bankCode: string;
  bankName: string;
  corpId?: string;
  headBankCode?: string;
  /** 1 a head office, 2 a branch. */
  bankLevel?: number;
  /** For which station, repair request or channel banks are offered. */
  serviceBranch?: string;
  repairId?: string;
  serviceId?: string;
}

/** Where a bank's machines stand. */
export interface DeviceBranch {
  /** Empty for one that the user has typed. */
  branchId: string;
  branchName: string;
  bankCode?: string;
  bankName?: string;
  bankSubBranchName?: string;
  corpId?: string;
  /** Whose sites are offered. */
  serviceBranch?: string;
}

export interface DeviceModel {
  modelId: string;
  modelName: string;
  corpId?: string;
}

/** The machines of a CASE or a repair request; all are of one model. */
export interface CaseDevice {
  /** The site. */
  deviceBranch?: string;
  deviceBranchName?: string;
  /** The code of the site's bank. */
  customId?: string;
  deviceModel?: Partial<DeviceModel>;
  /** Joined by commas. */
  serials?: string;
  /** The terminal numbers, in the same order. */
  deviceCodes?: string;
}

export interface Part {
  partId: string;
  partName: string;
  corpId?: string;
}
