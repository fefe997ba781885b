import type { Corp, CorpRoles } from '../../src/app/core/user.ts';
import { records } from '../records.ts';

/** A bank and a rural bank that own machines, the company that services them, and the machines' maker. */
export const corps = records<Corp & CorpRoles>(() => [
  corp('1', '东海银行股份有限公司杭州分行', '东海银行杭州分行', 'demander'),
  corp('2', '江南农村商业银行股份有限公司', '江南农商银行', 'demander'),
  corp('3', '恒信金融设备服务有限公司', '恒信服务', 'provider'),
  corp('4', 'Kelvo服务运营中心', 'Kelvo服务', 'provider'),
]);

function corp(corpId: string, corpName: string, shortName: string, role: 'demander' | 'provider') {
  const demander = role === 'demander' ? 'Y' : 'N';
  const serviceProvider = role === 'provider' ? 'Y' : 'N';
  return {
    corpId,
    corpName,
    shortName,
    serviceDemander: demander,
    serviceProvider,
    deviceUser: demander,
  };
}
