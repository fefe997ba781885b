// Used by the gateway too: records alone, no imports.

/** What a depot has of a ware at this time. */
export interface WareRealtime {
  /** The ware's entry in the warehouse's books. */
  bookId: string;
  /** Set for a piece with a serial number. */
  sid?: string;
  wareName: string;
  /** The ware's number. */
  code: string;
  brandName?: string;
  modelName?: string;
  specName?: string;
  sn?: string;
  /** 1 good, 2 to be repaired. */
  status: number;
  statusName: string;
  depotName: string;
  /** "yyyy-MM-dd" */
  incomeTime: string;
  availBalance: number;
}

/** A part for an order; what is known of it beside its name depends on where it came from. */
export interface WarePart extends Partial<WareRealtime> {
  workId: string;
  wareName: string;
  quantity: number;
}

/** What was fitted into a machine for an order, with what was taken out for it. */
export interface WareReplaceDto {
  wareUsed: WarePart & { usedId?: string };
  /** `recyclePhoto`: a file id, "0" or empty for none. */
  wareRecycle: (WarePart & { recycleId?: string; recyclePhoto: string }) | null;
  /** Sent along with parts from stock. */
  ifWmsDemander?: true;
}

/** Narrows the stock; ids and names are empty where nothing is chosen. */
export interface WareFilter {
  wareId: string;
  wareName: string;
  brandId: string;
  brandName: string;
  modelId: string;
  modelName: string;
  /** The first and the last day on which it came in. */
  createTimeList: [start: string, end: string];
  sn: string | null;
}
