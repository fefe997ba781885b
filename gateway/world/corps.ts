import type { CorpRegistry, SysTenant } from '../../src/app/corp/corp-record.ts';
import { records } from '../records.ts';
import { refuse, type Session } from '../router.ts';
import { areasTo } from './areas.ts';
import { demoPassword, type User } from './users.ts';

/** Fields that aren't stored: they follow from who asks, and from the codes of the area. */
type Derived = 'admin' | 'region' | 'provinceName' | 'cityName';

export interface RegisteredCorp extends Omit<CorpRegistry, Derived | keyof SysTenant>, SysTenant {
  /** User ids. */
  admins: string[];
  /** The staff accounts by which one can join it. */
  accounts: string[];
  password: string;
}

const demander = { serviceDemander: 'Y', deviceUser: 'Y', industry: 'J66', business: '银行业务' };
const provider = { serviceProvider: 'Y', business: '金融自助设备的安装、维护与巡检' };

/**
 * A bank and a rural bank that own machines, the company that services them, and the machines' maker;
 * then one that still has to be verified, and others that one can join.
 */
export const corps = records<RegisteredCorp>(() => [
  corp({
    ...demander,
    corpId: '1',
    corpName: '东海银行股份有限公司杭州分行',
    shortName: '东海银行杭州分行',
    district: '330102',
    address: '延安路 88 号',
    telephone: '0571-85112233',
    admins: ['1005'],
  }),
  corp({
    ...demander,
    corpId: '2',
    corpName: '江南农村商业银行股份有限公司',
    shortName: '江南农商银行',
    district: '330113',
    address: '迎宾路 501 号',
    telephone: '0571-86221100',
    admins: ['1006'],
  }),
  corp({
    ...provider,
    corpId: '3',
    corpName: '恒信金融设备服务有限公司',
    shortName: '恒信服务',
    district: '330102',
    address: '庆春东路 66 号',
    telephone: '0571-86001000',
    website: 'www.hengxin.example',
    admins: ['1004'],
    needAccount: true,
    applyCheckApi: true,
    accounts: ['HX2101', 'HX2102', 'HX2103'],
  }),
  corp({
    ...provider,
    corpId: '4',
    corpName: 'Kelvo服务运营中心',
    shortName: 'Kelvo服务',
    district: '310115',
    address: '张江路 368 号',
    telephone: '021-58001000',
    admins: ['1007', '1011'],
  }),
  corp({
    corpId: '5',
    corpName: '杭州城东机电维修服务部',
    shortName: '城东机电',
    district: '330102',
    address: '新塘路 19 号',
    telephone: '0571-86553210',
    verify: 0,
    admins: ['1004'],
  }),
  corp({
    corpId: '6',
    corpName: '杭州安讯机电设备有限公司',
    shortName: '安讯机电',
    district: '330106',
    address: '文三路 398 号',
    telephone: '0571-88102030',
    admins: [],
    needAccount: true,
  }),
  corp({
    corpId: '7',
    corpName: '宁波海纳机电工程有限公司',
    shortName: '海纳机电',
    district: '330203',
    address: '中山西路 138 号',
    telephone: '0574-87301122',
    admins: [],
  }),
]);

type Known = 'corpId' | 'corpName' | 'shortName' | 'district' | 'address' | 'telephone' | 'admins';

/** A corporation as registration makes it, changed by what is given. */
export function corp(known: Pick<RegisteredCorp, Known> & Partial<RegisteredCorp>): RegisteredCorp {
  const [province, city, district] = areasTo(known.district);
  return {
    logoImg: '0',
    verify: 1,
    industry: 'O81',
    business: '机电设备维修',
    staffQty: 2,
    website: '',
    regUserId: known.admins[0] ?? '',
    serviceDemander: 'N',
    serviceProvider: 'N',
    deviceUser: 'N',
    needAccount: false,
    applyCheckApi: false,
    accounts: [],
    password: demoPassword,
    ...known,
    province: province?.value ?? '',
    city: city?.value ?? '',
    district: district?.value ?? '',
  };
}

export function findCorp(corpId?: string): RegisteredCorp {
  return corps.find((one) => one.corpId === corpId) ?? refuse('企业不存在！');
}

/** One that the caller belongs to. */
export function corpOf({ user }: Session, corpId?: string): RegisteredCorp {
  const belongs = user.corps.some((one) => one.corpId === corpId);
  return belongs ? findCorp(corpId) : refuse('您不属于该企业！');
}

/** One that the caller administers. */
export function corpUnder(session: Session, corpId?: string): RegisteredCorp {
  const found = corpOf(session, corpId);
  return found.admins.includes(session.user.userId) ? found : refuse('您不是该企业的管理员！');
}

export function regionOf({ province, city, district }: RegisteredCorp) {
  const names = areasTo(district || city || province).map(({ label }) => label);
  const [provinceName = '', cityName = ''] = names;
  return { region: names.join(''), provinceName, cityName };
}

/** What members don't get with the record: its secrets and its settings. */
const hidden = {
  admins: undefined,
  accounts: undefined,
  password: undefined,
  serviceDemander: undefined,
  serviceProvider: undefined,
  deviceUser: undefined,
  needAccount: undefined,
  applyCheckApi: undefined,
};

/** The corporation's record as one of its members sees it. */
export function registryFor({ userId }: User, corp: RegisteredCorp): CorpRegistry {
  return { ...corp, ...hidden, ...regionOf(corp), admin: corp.admins.includes(userId) };
}

/** Makes somebody one of its people. Unless his name is certified, he goes by the one that he gives. */
export function join(user: User, corp: RegisteredCorp, userName: string): void {
  const { corpId, serviceProvider } = corp;
  const { corps: memberships } = user;
  if (memberships.some((one) => one.corpId === corpId)) return;
  if (!user.isUserReal && userName) user.userName = userName;
  memberships.push({ corpId, role: serviceProvider === 'Y' ? 'engineer' : 'customer' });
}
