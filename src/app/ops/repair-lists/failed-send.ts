// Used by the gateway too: records alone, no imports.

/** A work order that the bank's own system didn't take; times and names as the server shows them. */
export interface FailedSend {
  tranID?: string;
  /** "是" when it had been sent again already. */
  retryFlagName?: string;
  /** A time stamp. */
  addTime?: number | string;
  /** The maker's number of the order. */
  facAppNo?: string;
  brName?: string;
  connector?: string;
  connectorPhone?: string;
  appTypeName?: string;
  serTypeName?: string;
  statusName?: string;
  createTimeFmt?: string;
  createUser?: string;
  nextUser?: string;
  nextUserPhone?: string;
  /** Markup. */
  appDesc?: string;

  devSN?: string;
  brandClass?: string;
  modelClass?: string;
  location?: string;

  /** The terminal number, and those that can be corrected beside it. */
  devID?: string;
  smallClass?: string;
  startWorkTimeFmt?: string;
  endWorkTimeFmt?: string;
  dealWay?: string;
  escort?: string;
  newDevid?: string;

  /** What the bank's system answered; markup. */
  return_msg?: string;
  ret_appNo?: string;
  /** The bank's state of the order, as the list names it. */
  ret_appStatus?: string;
  /** The bank's state of the order, as a single record names it. */
  returnStatus?: string;
}
