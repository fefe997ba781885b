// Used by the gateway too: records alone.
import type { PartReplaceRow } from '../case-registers/kl-part/part-replace';

/** A bank's machine. Its serial number and its model name it. */
export interface AtmDevice {
  serial?: string;
  deviceModel?: string;
  deviceModelName?: string;
  /** The terminal number. */
  deviceCode?: string;
  installDate?: string;
  bankName?: string;
  branchName?: string;
}

/** A machine with all that an engineer wants to know before he goes there. */
export interface AtmDeviceDetail extends AtmDevice {
  bankSubBranchName?: string;
  cityName?: string;
  status?: string;
  pmConcernStatus?: string;
  warrantyStatus?: string;
  branchAddress?: string;
  contactName?: string;
  contactPhone?: string;
  needTime?: string;
  route?: string;
  lightingLamp?: string;
  /** Markup. */
  lightingLampNote?: string;
  earlyWarnInfoDto?: DeviceWarning | null;
}

/** What may need his attention; "…New" is the latest version that there is. */
export interface DeviceWarning {
  /** "true" or "false": whether there are photos of the site. */
  hasPhoto?: string;
  lastPm?: string;
  latestStartDate?: string;
  defaultBarcodeConfirm?: string;
  defaultBar2StatusConfirm?: string;
  softVersion?: string;
  softVersionNew?: string;
  spSoftVersion?: string;
  spSoftVersionNew?: string;
  bvSoftVersion?: string;
  bvSoftVersionNew?: string;
  otherSoftVersion?: string;
}

export interface AtmDeviceArchive {
  bankName?: string;
  branchName?: string;
  monitorBrand?: string;
  installDate?: string;
  openDate?: string;
  origManuArrivalDate?: string;
  warrantyExpireDate?: string;
  actualManuArrivalDate?: string;
  purchaseYear?: string;
  lightingLamp?: string;
  lightingLampNote?: string;
  /** The names differ from those of the detail. */
  earlyWarnInfoDto?: {
    softVersion?: string;
    spVersion?: string;
    bvVersion?: string;
    otherVersion?: string;
  } | null;
  moneyCirculate?: string;
  /** Markup. */
  remark?: string;
  /** "Y": the maker guarantees for its parts. */
  isPartGuaranteed?: string;
}

/** What runs on a machine. */
export interface DeviceVersions {
  softVersion?: string;
  spSoftVersion?: string;
  bvSoftVersion?: string;
  otherSoftVersion?: string;
}

/** What engineer and customer have signed. */
interface SignedRecord {
  engineerName?: string;
  engineerSignDate?: string;
  userComment?: string;
  userSign?: string;
  userSignDate?: string;
  userTel?: string;
  remark?: string;
}

export interface InstallRecord extends SignedRecord {
  recordId?: string;
  initialDate?: string;
  installDate?: string;
  branchName?: string;
  branchAddress?: string;
  branchCode?: string;
  /** The number of the bank's branch. */
  zone?: string;
  netmask?: string;
  atmIp?: string;
  hostIp?: string;
  gateway?: string;
  hostPort?: string;
  atmPort?: string;
  installResult?: string;
}

/** An update of a machine, with the versions after it. */
export interface UpdateRecord extends DeviceVersions {
  updateType?: string;
  updateTime?: string;
}

export interface MaintainPmEntry {
  recordId?: string;
  /** "maintain" or "pm". */
  type?: string;
  time?: string;
  faultDesc?: string;
}

export interface MaintainRecord extends SignedRecord, DeviceVersions {
  recordId?: string;
  faultDate?: string;
  warrantyStatus?: string;
  reportDatetime?: string;
  localeDateTime?: string;
  repairDateTime?: string;
  faultType?: string;
  faultModeName?: string;
  faultCode?: string;
  faultDesc?: string;
  moneyCirculate?: string;
  processStep?: string;
  processResult?: string;
}

export interface PmRecord extends SignedRecord, DeviceVersions {
  pmId?: string;
  warrantyStatus?: string;
  pmNorm?: string;
  beginTime?: string;
  endTime?: string;
}

/** A replaced part with the CASE for which that was done. */
export interface AtmPartReplace extends PartReplaceRow {
  ycaseId?: string;
  /** The type with its sub-type in brackets. */
  caseType?: string;
}
