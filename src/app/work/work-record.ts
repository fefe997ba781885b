// Used by the gateway too: records alone.
import type { FileRecord } from '../core/files/file';

/**
 * A work order as the server sends it. Ids are decimal texts, "0" or empty for none;
 * times are epoch milliseconds, 0 or absent for what hasn't happened.
 */
export interface WorkDetail {
  workId: string;
  /** The service company's number. */
  workCode: string;
  /** The demander's own number. */
  checkWorkCode: string;
  workType: string;
  workTypeName: string;
  /** A `WorkSysType`. */
  workSysType: number;
  /** A `WorkStatus`. */
  workStatus: number;
  workStatusName: string;
  createTime: number;
  /** The user who created it. */
  creator: string;
  /** "Y": entered after the job was done. */
  isSupplement?: string;
  sourceName?: string;
  /** 1 on site, 2 remote. */
  serviceMode?: number;
  serviceModeName?: string;
  priorityName?: string;
  requireSolveTime?: number;
  /** The server's clock. */
  currentTime?: number;

  // Who takes part, and where
  demanderCorp: string;
  demanderCorpName: string;
  /** The service company, once the order has been handed to one. */
  serviceCorp?: string;
  serviceBranch?: string;
  serviceBranchName?: string;
  customId?: string;
  customCorp?: string;
  customCorpName?: string;
  deviceBranch?: string;
  deviceBranchName?: string;
  contactName: string;
  contactPhone: string;
  address: string;
  district?: string;
  districtName?: string;
  /** 1 urban, 2 suburban. */
  zone?: number;
  zoneName?: string;

  // The device
  deviceId?: string;
  serial?: string;
  largeClassId?: string;
  largeClassName?: string;
  smallClass?: string;
  smallClassName?: string;
  specification?: string;
  specificationName?: string;
  brand?: string;
  brandName?: string;
  model?: string;
  modelName?: string;
  productCode?: string;
  productName?: string;
  deviceDescription?: string;
  warranty?: number;
  /** 10 the whole machine, 20 a single job, 30 person-days. */
  warrantyMode?: number;
  warrantyModeName?: string;
  manDay?: number;

  // The request
  faultTime?: number;
  faultCode?: string;
  faultType?: string;
  serviceRequest?: string;
  solution?: string;
  fileList?: FileRecord[];
  customFieldDataList?: { fieldId: string; fieldName: string; fieldValue: string }[];

  // The engineers
  /** The one who claimed it. */
  engineer?: string;
  engineerName?: string;
  /** The engineers to whom it is assigned. */
  assignEngineerList?: { userId: string }[];
  engineerNames?: string;
  togetherEngineerList?: Helper[];
  helpNames?: string;
  acceptTime?: number;
  acceptAddress?: string;

  // The way to the site
  phoneConfirmTime?: number;
  wareConfirmTime?: number;
  bookTimeEnd?: number;
  goTime?: number;
  goAddress?: string;
  goList?: { goTime: number; kilometers: number }[];
  signAddress?: string;
  workSignList?: Arrival[];
  /** A code of `TrafficType`. */
  traffic?: number | string;
  trafficNote?: string;
  kilometers?: number;
  totalKilometers?: number;

  // The finish
  startTime?: number;
  endTime?: number;
  finishAddress?: string;
  /** "Y" or "N". */
  solved?: string;
  solveName?: string;
  serviceItem?: string;
  serviceItemName?: string;
  serviceInfo?: string;
  description?: string;
  finishDescription?: string;
  finishFileList?: FileRecord[];
  fileGroupList?: WorkFileGroup[];
  /** File id of the customer's signature. */
  signature?: string;
  /** An `AuditResult`. */
  signatureStatus?: string;
  signatureDescription?: string;
  satisfaction?: number;
  satisfactionName?: string;
  /** 1 waits for its check, 2 passed, 3 not passed. */
  finishCheckStatus?: number;

  // The fees
  workFeeDto?: WorkFeeDto;
  /** Fees of `feeType` 2 are implementation fees. */
  workFeeDetailDtoList?: (WorkFeeImplementDto & { feeType: number })[];
  workPostDtoList?: WorkPost[];
  /** Whether the fees are complete: 1 no, 2 yes. */
  workFeeStatus?: number;
  workFeeStatusName?: string;
  /** The check of the fees: 1 waits, 2 passed, 3 not passed. */
  feeCheckStatus?: number;

  // What happened
  workOperateList?: WorkOperation[];
  workSupportList?: WorkSupport[];
  workFollowList?: { operatorName: string; followRecord: string; operateTime: number }[];
  /** Whether the current user follows it. */
  isAttention?: boolean;
}

/** An engineer who helps the order's own. */
export interface Helper {
  engineerId: string;
  engineerName: string;
}

/** What the rows of a work list hold. */
export type WorkRow = Pick<
  WorkDetail,
  | 'workId'
  | 'workTypeName'
  | 'createTime'
  | 'workStatus'
  | 'workStatusName'
  | 'finishCheckStatus'
  | 'feeCheckStatus'
  | 'workFeeStatus'
  | 'demanderCorpName'
  | 'checkWorkCode'
  | 'customCorpName'
  | 'deviceBranchName'
  | 'contactName'
  | 'contactPhone'
  | 'address'
  | 'serviceBranchName'
  | 'engineerNames'
  | 'engineerName'
>;

/** The pictures that a demander wants of a finished job. */
export interface WorkFileGroup {
  configId: string;
  groupName: string;
  minNum: number;
  maxNum: number;
  description: string;
  pass?: string;
  fileList: string[];
}

/** An engineer's arrival on site. */
export interface Arrival {
  signId: number;
  operator: string;
  signerName: string;
  signTime: number;
  lon: string;
  lat: string;
}

/** What an order cost beside its implementation fees. */
export interface WorkFeeDto {
  otherFee: number;
  /** The value of the parts that were used; it isn't entered. */
  wareUseFee: number;
  otherFeeNote: string;
}

/** A fee that is defined for orders of this kind. */
export interface WorkFeeImplementDto {
  implementName: string;
  amount?: number;
  note?: string;
}

/** How something was sent for the order. */
export interface WorkPost {
  /** "1" courier, "2" freight, "3" consignment. */
  postWay: string;
  postCorp?: string;
  postCorpName: string;
  postNumber: string;
  postage: number;
}

export interface WorkOperation {
  /** 150 is an arrival, whose `signId` stands in `referId`. */
  operateType: number;
  operateTypeName: string;
  /** May hold markup. */
  summary: string;
  operateTime: number;
  referId?: number;
}

export interface WorkSupport {
  operateTime: number;
  /** "N": closed. */
  supportType: string;
  closeTime?: number;
  severityName: string;
  handlerName: string;
  description: string;
  recordList: { operatorName: string; trackRecord: string; operateTime: number }[];
}

/** Which orders a list asks for; lists of codes or ids are joined by commas. */
export interface WorkQuery {
  workStatuses?: string;
  workTypes?: string;
  serviceModes?: string;
  sources?: string;
  staffs?: string;
  serviceBranches?: string;
  workCode?: string;
  checkWorkCode?: string;
  /** A piece of either number, of the contact's name or phone. */
  mobileFilter?: string;
  /** 0: all. */
  demanderCorp?: string | number;
  deviceId?: string;
  smallClassId?: string;
  provinceCode?: string;
  /** Days of the creation, both included. */
  startDate?: string;
  endDate?: string;
  /** 1 created today, 2 finished today, 3 finished this month. */
  queryScope?: string | number;
  /** "1": all orders in which the corporation takes part. */
  forAssignees?: string;
  /** "Y" */
  isAttention?: string;
  /** "Y" */
  isSupport?: string;
  /** "Y": with fees still to be entered. */
  isWorkFee?: string;
  /** "N": with a check that wasn't passed. */
  isCheckPass?: string;
  /** "2" and "3" come together: with pictures or the signature still to be supplied. */
  filesStatus?: string;
  signatureStatus?: string;
}
