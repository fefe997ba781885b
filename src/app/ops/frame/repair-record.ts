// Used by the gateway too: no imports.

/**
 * What a bank has reported, as every list, view and step gets it. "Markup": a text with the
 * server's line breaks and emphasis in it.
 */
export interface RepairDto {
  id?: string;
  /** A `ServiceChannel`. */
  serviceId?: string;
  /** The bank's own number for it. */
  appNo?: string;
  appType?: string;
  appTypeName?: string;
  serTypeName?: string;
  /** Where it stands; the dispatch of a request in "2" or "3" can be cancelled. */
  bxAppStatus?: string;
  bxAppStatusName?: string;
  /** Where its order stands in the bank's own system, twice. */
  appStatus?: string;
  appTypeAndStatusName?: string;
  appStatus2?: string;
  appTypeAndStatus2Name?: string;

  bankCode?: string;
  bankName?: string;
  /** The site of the machine. */
  branchId?: string;
  branchName?: string;
  branchTel?: string;
  contactsName?: string;
  contactsPhone?: string;
  /** The site's administrative region. */
  adminValue?: string;
  /** The service station. */
  depotId?: string;
  depotName?: string;
  /** A user's id. */
  manager?: string;
  managerName?: string;
  managerPhone?: string;
  engineerName?: string;
  engineerPhone?: string;

  seriesName?: string;
  /** The model's id. */
  deviceType?: string;
  deviceTypeName?: string;
  /** Serial numbers, joined by commas; here alone they bear this name. */
  deviceCode?: string;
  /** Terminal numbers in the same order. */
  num?: string;
  /** The state of the warranty. */
  bxdate?: string;

  faultTime?: string;
  reportTime?: string;
  displayRequirerTime?: string;
  displayArriveTime?: string;
  displayBeginWorkTime?: string;
  displayEndWorkTime?: string;

  reportPeople?: string;
  reportTel?: string;
  lxTel?: string;
  /** What is wrong, for the lists. */
  content?: string;
  /** The fault with what was added later, as markup. */
  contentAndAddDesc?: string;
  /** Markup. */
  dealNote?: string;
  /** Markup. */
  retReasonName?: string;
  autoCreateName?: string;
  remoteFlagName?: string;
  supervisedName?: string;
  facaddedName?: string;
  faceidentFlagName?: string;
  signEscortName?: string;

  /** The CASE that it has become. */
  caseId?: string;
  /** What the bank's system sent. */
  bxReceiveCreate?: {
    /** The request's number in the bank's system; the photos are found by it. */
    tranID?: string;
    devID?: string;
    brandClass?: string;
    modelClass?: string;
    location?: string;
  };
  /** The present work order. */
  workOrderDto?: WorkOrderDto;
}

/** Where an engineer's order stands; the request itself has a `WorkStatus`. */
export const OrderStatus = {
  SENT: 10,
  ACCEPTED: 20,
  DONE: 30,
  REFUSED: 40,
  CANCELED: 50,
  RETURNED: 60,
} as const;

/** An engineer's order to deal with a repair request. */
export interface WorkOrderDto {
  workOrderId?: string;
  /** An `OrderStatus`. */
  workStatus?: number;
  bankCode?: string;
  bankName?: string;
  /** The service station. */
  bureauCode?: string;
  bureauName?: string;
  /** The site of the machine. */
  branchName?: string;
  taskNote?: string;
  executor?: string;
  executorName?: string;
  /** An engineer from another station. */
  otherExecutor?: string;
  otherExecutorName?: string;
  isOtherExecutor?: string;
  isBankPreLongTime?: string;
  /** "yyyy-MM-dd HH:mm"; empty, never absent, while no visit is booked. */
  reserveDateTime?: string;
  reNewPreNote?: string;
  senderName?: string;
  sendTime?: string;
  acceptTime?: string;
  modTime?: string;
}

/** A step in the history of a request. */
export interface RepairTrace {
  type?: string;
  /** Markup. */
  content?: string;
  operator?: string;
  operatorName?: string;
  operateTime?: string;
}

/** What was found broken in a request's machine. */
export interface RepairBug {
  smallClassAndModuleEventName?: string;
  remark?: string;
}

/** What the maker knows of the machine itself. */
export interface EarlyWarning {
  lastpm?: string;
  defaultbarcode?: string;
  defaultbar2status?: string;
  softversion?: string;
  spversion?: string;
  bvversion?: string;
  otherversion?: string;
}

/** "Y" lets the user take a step. */
export interface RepairFlags {
  turnHandleFlag?: string;
  addWorkOrderFlag?: string;
  managerPhoneFlag?: string;
  returnFlag?: string;
  acceptFlag?: string;
  preTimeFlag?: string;
  rePreTimeFlag?: string;
  engineerPhoneFlag?: string;
  canReturnManagerFlag?: string;
  addCaseFlag?: string;
  associateCaseFlag?: string;
  endWorkOrderFlag?: string;
}

/** A request with all that belongs to it. */
export interface RepairDetail extends RepairFlags {
  repairDto?: RepairDto | null;
  /** The texts for the `workStatus` of work orders. */
  workStatusMap?: Record<string, string | undefined> | null;
  bxReceiveBugDtoList?: RepairBug[] | null;
  repairTraceDtoList?: RepairTrace[] | null;
  workOrderDtoList?: WorkOrderDto[] | null;
  pmEarlyWarningMap?: EarlyWarning | null;
}

/** What a list of requests is asked for; whatever is absent doesn't count. */
export interface RepairQuery {
  /** Codes of `WorkStatus`, joined by commas; the number alone from one counter. */
  workStatuses?: string | number;
  /** "1": today's. */
  queryScope?: string;
  /** Codes of `ServiceChannel`, joined by commas. */
  serviceId?: string;
  forAssignees?: string;
  /** "Y": those whose next step is the user's. */
  ifUserKey?: string;
  /** "Y": without those that have become a CASE. */
  exceptRelateCase?: string;
  /** A piece of one of the numbers. */
  quickQueryFilter?: string;
  /** "yyyy-MM-dd" */
  reportTimeFrom?: string;
  reportTimeTo?: string;
  /** How far the work order is. */
  dispatchWorkStatus?: string;
  bankCode?: string;
  terminalNO?: string;
  /** The serial number. */
  deviceCode?: string;
  appType?: string;
  appNo?: string;
  repairId?: string;
}
