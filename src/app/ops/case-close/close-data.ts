// Used by the gateway too: imports of types alone.
import type { AtmCase } from '../frame/case-record';
import type { TextMap } from '../frame/options';

/** A CASE as its closing form gets it. */
export interface CaseFinishDto extends AtmCase {
  /** The number by which the bank knows its own man at the site, and who he is. */
  escort?: string;
  escortName?: string;
  escortPhone?: string;
  traceRule?: string;
  otherTraceRule?: string;
  dealResultId?: string;
  dealResultName?: string;
  unRelatedNote?: string;
  finishNote?: string;
  /** "Y", "N", or empty as long as nobody has said. */
  isPartReplace?: string;
  faultModuleId?: string;
}

/** What the archive has on one machine of the CASE: names of versions, and the codes of the present ones. */
export interface DeviceEntry {
  videomonitor?: string;
  softversion?: string;
  softversionnew?: string;
  softversioncode?: string;
  spversion?: string;
  spversionnew?: string;
  spversioncode?: string;
  bvversion?: string;
  bvversionnew?: string;
  bvversioncode?: string;
}

/** Whether and how the machine's versions are registered. */
export interface RegistrationEntry {
  /** 1: the archive knows the machine, 2: it doesn't. */
  hasExist?: number;
  /** "1": the versions are to be registered with this CASE, "2": not this time. */
  regist?: string;
  registFlag?: string;
  curOtherBefo?: string;
}

/** The versions that can be installed, by their codes. */
export interface SoftVersionMap {
  versionSoft?: TextMap;
  versionSP?: TextMap;
  versionBV?: TextMap;
}

/**
 * What the closing form asks for, and with which choices. The maps of machines have keys made of the
 * model's id and the serial number: "6101_KV22A100137".
 */
export interface CaseFinishData {
  caseFinishDto?: CaseFinishDto;

  deviceInfoMap?: Record<string, DeviceEntry>;
  curDeviceMap?: Record<string, RegistrationEntry>;
  /** Whether a barcode was stuck on: "Y", "N", or empty. */
  pasteBarcodeMap?: TextMap;
  /** The answers about the card reader, each under the machine's key and the name of the answer. */
  machineMap?: TextMap;

  softVersionMap?: SoftVersionMap;
  zmoduleICReaderMap?: TextMap;
  modelMap?: TextMap;
  faultModelMap?: TextMap;
  caseDealMap?: TextMap;
  /** Each a name and a phone number, joined by a comma. */
  setEScortNameAndPhone?: string[];

  /** The code of the bank that asks for more than others; it is part of its customers' codes. */
  orvbTopBankCode?: string;
  /** The kind of work that mends a fault. */
  appTypeFault?: string;
  orvbImageMaxNum?: number;

  needOrvbImageFlag?: boolean;
  mustUploadOrvbImageFlag?: boolean;
  /** The machine's first CASE, which may still correct what it is. */
  firstCaseFlag?: boolean;
  inspectTypeFlag?: boolean;
  enableQmxBxFlag?: boolean;
  faultTypeFlag?: boolean;
  ifExistFaultRepair?: boolean;
  enableOnlineBxFlag?: boolean;
  enableUploadReceiptPic?: boolean;
  mustUploadReceiptPicFlag?: boolean;
}

export interface TraceRule {
  ruleId: string;
  ruleContent: string;
}
