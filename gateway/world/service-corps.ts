import { records } from '../records.ts';

/** A company that services a demander's machines. */
export interface ServiceCorp {
  serviceCorp: string;
  serviceCorpName: string;
  telephone: string;
  address: string;
  enabled: 'Y' | 'N';
}

/** Companies without accounts here: an order that is sent to one of them stays there. */
const others = [
  ['安捷', '宏图', '迅维', '金桥', '瑞通', '华信', '中联', '远拓', '诚达', '博锐', '恒通'],
  ['东升', '力维', '明德', '凯越', '天成', '佳和', '新域', '正泰', '联创', '普惠', '星海'],
].flat();

/** The companies that service machines; every demander can choose from the same ones. */
export const serviceCorps = records<ServiceCorp>(() => [
  {
    serviceCorp: '3',
    serviceCorpName: '恒信金融设备服务有限公司',
    telephone: '0571-86001000',
    address: '浙江省杭州市上城区庆春东路 66 号',
    enabled: 'Y',
  },
  {
    serviceCorp: '4',
    serviceCorpName: 'Kelvo服务运营中心',
    telephone: '021-58001000',
    address: '上海市浦东新区张江路 368 号',
    enabled: 'Y',
  },
  ...others.map((name, index) => ({
    serviceCorp: `${801 + index}`,
    serviceCorpName: `${name}设备服务有限公司`,
    telephone: `0571-88${200100 + index * 37}`,
    address: `浙江省杭州市余杭区文一西路 ${900 + index * 6} 号`,
    enabled: index % 11 === 10 ? ('N' as const) : ('Y' as const),
  })),
]);
