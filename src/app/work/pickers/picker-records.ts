// Used by the gateway too: records and plain functions, no imports.

/**
 * What screens and pickers hand each other. Ids are the server's; an entry that the user has typed
 * because the server doesn't hold it yet has "0". It is made when the work order is sent.
 */
export const newEntryId = '0';

/** Whether the server holds the entry with this id. */
export function isKnown(id?: string): boolean {
  return !!id && id !== newEntryId;
}

export interface DemanderCorp {
  id: string;
  name: string;
}

/** One of a demander's customers. */
export interface CustomCorp {
  customId: string;
  /** The customer's corporation. */
  id: string;
  name: string;
  /** Whose customers are offered. */
  demanderCorp?: string;
}

/** Where a customer's devices stand. */
export interface DeviceBranchInfo {
  branchId: string;
  branchName: string;
  branchPhone?: string;
  contactName?: string;
  contactPhone?: string;
  /** An area code. */
  district?: string;
  districtName?: string;
  areaName?: string;
  address?: string;
  /** Whose branches are offered. */
  customId?: string;
  customCorp?: string;
}

/** A large class of devices, with one of its small ones. */
export interface DeviceClass {
  largeClassId: string;
  largeClassName: string;
  smallClassId?: string;
  smallClassName?: string;
}

export interface DeviceSpecification {
  id: string;
  name: string;
  /** Whose specifications are offered. */
  smallClassId?: string;
}

/** A brand of devices, with one of its models. */
export interface DeviceModel {
  brandId: string;
  brandName: string;
  modelId?: string;
  modelName?: string;
}

/** A device as a form holds it. */
export interface DeviceInfo extends Partial<DeviceClass>, Partial<DeviceModel> {
  serial?: string;
  deviceId?: string;
  demanderCorp?: string;
  demanderCorpName?: string;
  specification?: string;
  specificationName?: string;
  customId?: string;
  customCorpId?: string;
  customCorpName?: string;
}

export interface FaultType {
  /** The number 0 for "其他", which stands alone. */
  id: string | number;
  name: string;
}

export interface ServiceRequestInfo {
  serviceRequest: string;
  /** In the order chosen. */
  faultType: readonly FaultType[];
  /** Whose fault types are offered. */
  demanderCorp?: string;
}

export interface AddressInfo {
  address: string;
  /** In the map service's coordinates; both are empty when the phone couldn't be located. */
  longitude: string;
  latitude: string;
}
