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

/** Further ones of the service company, whose engineers are shared. */
const others = [
  '330102 杭州市上城区 九堡',
  '330102 杭州市上城区 彭埠',
  '330105 杭州市拱墅区 大关',
  '330106 杭州市西湖区 文新',
  '330109 杭州市萧山区 城厢',
  '330110 杭州市余杭区 仓前',
  '330113 杭州市临平区 南苑',
  '330114 杭州市钱塘区 下沙',
  '330122 杭州市桐庐县 城南',
  '330203 宁波市海曙区 月湖',
  '330212 宁波市鄞州区 下应',
  '330302 温州市鹿城区 南汇',
  '330402 嘉兴市南湖区 解放',
  '330502 湖州市吴兴区 爱山',
  '330602 绍兴市越城区 塔山',
  '330702 金华市婺城区 江南',
  '330782 义乌市 稠城',
  '330802 衢州市柯城区 信安',
  '330902 舟山市定海区 昌国',
  '331002 台州市椒江区 海门',
  '331102 丽水市莲都区 紫金',
].map((row, index): Branch => {
  const [areaCode, area, place] = row.split(' ');
  return {
    branchId: `${41 + index}`,
    branchName: `${area.slice(0, 2)}${place}服务站`,
    typeName: index % 3 ? '授权网点' : '直营网点',
    enabled: 'Y',
    corpId: '3',
    managerId: '1004',
    engineerIds: index % 2 ? ['1002', '1008'] : ['1008', '1009'],
    phone: `0571-8600${1041 + index}`,
    address: `浙江省${area}${place}路 ${18 + index * 7} 号`,
    areaCode,
  };
});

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
  ...others,
]);
