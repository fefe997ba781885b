import type { UserAddress } from '../../src/app/personal/address/user-address.ts';
import { records } from '../records.ts';

/** The users' postal addresses; the names of their areas follow from the district. */
export const addresses = records<Address>(() => [
  address('90001', '1001', '330102', '庆春东路66号恒信大厦12楼', '1'),
  address('90002', '1001', '330108', '江南大道588号3幢1单元602室'),
  address('90003', '1005', '330102', '延安路88号东海银行大楼', '1'),
]);

export type Address = Pick<UserAddress, 'district' | 'detail' | 'isDefault'> & {
  addrId: string;
  userId: string;
};

export function address(
  addrId: string,
  userId: string,
  district: string,
  detail: string,
  isDefault = '',
): Address {
  return { addrId, userId, district, detail, isDefault };
}
