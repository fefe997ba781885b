// Used by the gateway too: no imports.

/** The states of a CASE, which are their own texts. */
export const CaseStatus = { OPEN: '开启', CANCELED: '取消', CLOSED: '关闭' } as const;

/** Only the maker's own CASEs have a page. */
export function hasCasePage(workCode?: string): boolean {
  return !!workCode?.startsWith('YC');
}

/**
 * A maintenance CASE, as every list, view and step gets it. Times are "yyyy-MM-dd HH:mm", some with
 * seconds; several numbers, ids or names are joined by commas.
 */
export interface AtmCase {
  workCode?: string;
  workTypeName?: string;
  workSubType?: number;
  /** The type with its sub-type in brackets. */
  workTypeAllName?: string;
  /** A `CaseStatus`. */
  workStatusName?: string;
  monitorStatusName?: string;
  /** 20: has passed its audit. */
  hasAudit?: number;
  modTime?: string;

  /** A bank's code. */
  customId?: string;
  customName?: string;
  serviceBranch?: string;
  serviceBranchName?: string;
  deviceBranch?: string;
  deviceBranchName?: string;
  brandName?: string;
  modelId?: string;
  modelName?: string;
  serial?: string;
  /** The serial numbers, by the name that the steps at the site and the form of a change use. */
  serials?: string;
  serialNoWarranty?: string;
  /** Terminal numbers. */
  deviceCode?: string;
  newDeviceCode?: string;
  warrantyName?: string;

  serviceRequest?: string;
  faultTime?: string;
  faultCode?: string;
  reportTime?: string;
  bookTime?: string;
  traffic?: string;
  trafficName?: string;
  trafficNote?: string;
  engineers?: string;
  engineerNames?: string;
  creatorName?: string;
  sysCreateTime?: string;

  /** When the engineer means to set out. */
  caseBelongCreateTime?: string;
  planArriveTime?: string;
  planEndTime?: string;
  goTime?: string;
  /** The arrival. */
  signTime?: string;
  startTime?: string;
  endTime?: string;
  finishTime?: string;

  dealResult?: string;
  finishDescription?: string;
  /** "是" or "否". */
  inspectionRequired?: string;
  traceRequired?: string;
  /** The text "true" or "false". */
  hasCasePartReplace?: string;
  hasCaseResistVersion?: string;
  /** "Y" or "N". */
  softUpdate?: string;
  softVersion?: string;
  spSoftVersion?: string;
  bvSoftVersion?: string;
  otherSoftVersion?: string;
}

/** A step in the history of a CASE. */
export interface CaseTrace {
  tracetype?: string;
  /** With the server's line breaks and emphasis in it. */
  tracedesc?: string;
  tracedatetime?: string;
  oppeoplename?: string;
}

/** What the server lets the user do with a CASE now. */
export interface CaseFlags {
  signFlag?: boolean;
  partReplaceFlag?: boolean;
  orvbMediaFlag?: boolean;
  modCaseFlag?: boolean;
  finishFlag?: boolean;
  cancelFlag?: boolean;
  delayFlag?: boolean;
  setMonitorFlag?: boolean;
  cancelMonitorFlag?: boolean;
}

/** A CASE with its history. */
export interface CaseDetail extends CaseFlags {
  caseDto?: AtmCase | null;
  caseTraceDtoList?: CaseTrace[] | null;
}

/** Whether somebody has been at the site: the server has several times that mean none. */
export function hasArrived({ signTime }: Pick<AtmCase, 'signTime'>): boolean {
  return !!signTime && signTime !== '00:00' && !signTime.startsWith('0000-00-00');
}

/** What a list of CASEs is asked for; whatever is absent or empty doesn't count. */
export interface CaseQuery {
  /** Codes of `WorkStatus`, joined by commas. */
  workStatuses?: string;
  /** "1": today's. */
  queryScope?: string;
  customId?: string;
  /** "Y": the user's own. */
  ifUserKey?: string;
  workCode?: string;
  serviceBranch?: string;
  /** "Y": with the stations below it. */
  isQueryLower?: string;
  /** A `CaseStatus`. */
  workStatus?: string;
  isSetMonitor?: string;
  /** "yyyy-MM-dd" */
  createDateStart?: string;
  createDateEnd?: string;
  areaCode?: string;
  /** A part of his name. */
  engineer?: string;
  workType?: string;
  workSubType?: string;
  /** The model's id. */
  deviceModel?: string;
  serial?: string;
  serviceRequest?: string;
}
