import type { Corp, CorpRoles } from '../../src/app/core/user.ts';
import { records } from '../records.ts';

/** A bank and a rural bank that own machines, the company that services them, and the machines' maker. */
export const corps = records<Corp & CorpRoles & { address: string }>(() => [
  corp(
    '1',
    '东海银行股份有限公司杭州分行',
    '东海银行杭州分行',
    'demander',
    '浙江省杭州市上城区延安路 88 号',
  ),
  corp(
    '2',
    '江南农村商业银行股份有限公司',
    '江南农商银行',
    'demander',
    '浙江省杭州市临平区迎宾路 501 号',
  ),
  corp('3', '恒信金融设备服务有限公司', '恒信服务', 'provider', '浙江省杭州市上城区庆春东路 66 号'),
  corp('4', 'Kelvo服务运营中心', 'Kelvo服务', 'provider', '上海市浦东新区张江路 368 号'),
]);

function corp(
  corpId: string,
  corpName: string,
  shortName: string,
  role: 'demander' | 'provider',
  address: string,
) {
  const demander = role === 'demander' ? 'Y' : 'N';
  const serviceProvider = role === 'provider' ? 'Y' : 'N';
  return {
    corpId,
    corpName,
    shortName,
    address,
    serviceDemander: demander,
    serviceProvider,
    deviceUser: demander,
  };
}
