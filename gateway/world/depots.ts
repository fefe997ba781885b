import { records } from '../records.ts';

/** A store of spare parts. */
export interface Depot {
  id: string;
  name: string;
  corpId: string;
  enabled: 'Y' | 'N';
}

export const depots = records<Depot>(() => [
  { id: '501', name: '杭州中心库', corpId: '3', enabled: 'Y' },
  { id: '502', name: '杭州城东备件库', corpId: '3', enabled: 'Y' },
  { id: '503', name: '杭州滨江备件库', corpId: '3', enabled: 'Y' },
  { id: '504', name: '宁波备件库', corpId: '3', enabled: 'Y' },
  { id: '505', name: '温州备件库', corpId: '3', enabled: 'Y' },
  { id: '506', name: '杭州旧件库', corpId: '3', enabled: 'N' },
  { id: '507', name: 'Kelvo华东备件中心', corpId: '4', enabled: 'Y' },
]);
