import { records } from '../records.ts';

/** A station of a service company, with the engineers who work from it. */
export interface Branch {
  branchId: string;
  branchName: string;
  typeName: string;
  enabled: 'Y' | 'N';
  corpId: string;
  managerId: string;
  engineerIds: string[];
  phone: string;
  address: string;
  areaCode: string;
}

export const branches = records<Branch>(() => [
  {
    branchId: '31',
    branchName: '杭州城东服务站',
    typeName: '直营网点',
    enabled: 'Y',
    corpId: '3',
    managerId: '1004',
    engineerIds: ['1001', '1002'],
    phone: '0571-86001031',
    address: '浙江省杭州市上城区庆春东路 66 号',
    areaCode: '330102',
  },
  {
    branchId: '32',
    branchName: '杭州滨江服务站',
    typeName: '直营网点',
    enabled: 'Y',
    corpId: '3',
    managerId: '1004',
    engineerIds: ['1008', '1009'],
    phone: '0571-86001032',
    address: '浙江省杭州市滨江区江南大道 3588 号',
    areaCode: '330108',
  },
  {
    branchId: '33',
    branchName: 'Kelvo杭州服务站',
    typeName: '直营网点',
    enabled: 'Y',
    corpId: '4',
    managerId: '1007',
    engineerIds: ['1001', '1007'],
    phone: '0571-86001033',
    address: '浙江省杭州市滨江区江陵路 88 号',
    areaCode: '330108',
  },
]);
