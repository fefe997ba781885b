import { records } from '../records.ts';

/** A store of spare parts. */
export interface Depot {
  id: string;
  name: string;
  corpId: string;
  enabled: 'Y' | 'N';
  /** The station whose engineers draw on it. */
  branchId: string;
  /** Who receives what is sent there. */
  contactId: string;
  district: string;
  address: string;
}

export const depots = records<Depot>(() => [
  // The first stations have a store of their own, by the station's id.
  depot('31 杭州城东服务站', '31', '1001', '330102 庆春东路 66 号'),
  depot('32 杭州滨江服务站', '32', '1008', '330108 江南大道 3588 号'),
  { ...depot('33 Kelvo杭州服务站', '33', '1007', '330108 江陵路 88 号'), corpId: '4' },
  depot('501 杭州中心库', '31', '1004', '330102 庆春东路 66 号恒信大厦地下一层'),
  depot('502 杭州城东备件库', '31', '1001', '330102 庆春东路 66 号一层'),
  depot('503 杭州滨江备件库', '32', '1008', '330108 江南大道 3588 号恒生大厦 2 层'),
  depot('504 宁波备件库', '50', '1002', '330203 中山东路 181 号'),
  depot('505 温州备件库', '52', '1008', '330302 车站大道 577 号'),
  { ...depot('506 杭州旧件库', '31', '1004', '330102 庆春东路 66 号后院'), enabled: 'N' },
  { ...depot('507 Kelvo华东备件中心', '33', '1007', '330108 江陵路 88 号'), corpId: '4' },
  { ...depot('36 Kelvo宁波服务站', '36', '1012', '330203 中山东路 190 号'), corpId: '4' },
  { ...depot('508 Kelvo宁波备件库', '36', '1012', '330203 中山东路 190 号'), corpId: '4' },
]);

/** Number and name, and the place with the code of its district. */
function depot(named: string, branchId: string, contactId: string, at: string): Depot {
  const [id, name] = named.split(' ');
  const [district] = at.split(' ', 1);
  const address = at.slice(district.length + 1);
  return { id, name, corpId: '3', enabled: 'Y', branchId, contactId, district, address };
}
