// Used by the gateway too: records and constants alone, no imports.

/** A postal address of the user. */
export interface UserAddress {
  addrIdStr: string;
  /** Area codes with their names. */
  province: string;
  provinceName: string;
  city: string;
  cityName: string;
  district: string;
  districtName: string;
  /** Street, house and room. */
  detail: string;
  /** "1" for the one that is used unless told otherwise. */
  isDefault: string;
}

/** Published when an address has been added, changed or deleted. */
export const UserAddressChanged = 'userAddress:topic-user-address-changed';
