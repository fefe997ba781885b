import type { Pager } from '../../src/app/core/server/server-reply.ts';
import { UasRight } from '../../src/app/core/session/right-codes.ts';
import type { CorpRegistry, FoundCorp, SysTenant } from '../../src/app/corp/corp-record.ts';
import { pageOf } from '../records.ts';
import { get, post, refuse, type Session } from '../router.ts';
import {
  corp,
  corpOf,
  corps,
  findCorp,
  regionOf,
  registryFor,
  type RegisteredCorp,
} from '../world/corps.ts';
import { contains } from '../world/matching.ts';
import { roles } from '../world/roles.ts';

const root = '/api/uas/corp-registry';

const industries = [
  ['J66', '货币金融服务'],
  ['I65', '软件和信息技术服务业'],
  ['O81', '机动车、电子产品和日用产品修理业'],
  ['C39', '计算机、通信和其他电子设备制造业'],
  ['F51', '批发业'],
  ['L72', '商务服务业'],
];

const staffSizes = ['20人以下', '20-99人', '100-499人', '500-999人', '1000人以上'];

get('/api/uas/industry/list', () => industries.map(([code, name]) => ({ code, name })));

get(`${root}/staff-size/list`, () => staffSizes.map((name, index) => ({ code: index + 1, name })));

post('/api/uas/corp-user/corp/list', ({ session: { user } }) =>
  user.corps.map(({ corpId }) => registryFor(user, findCorp(corpId))),
);

get(`${root}/:corpId`, ({ session, path }) =>
  registryFor(session.user, corpOf(session, path['corpId'])),
);

get('/api/uas/sys-tenant/:corpId', ({ path }): SysTenant => {
  const found = findCorp(path['corpId']);
  const { serviceDemander, serviceProvider, deviceUser, needAccount, applyCheckApi } = found;
  return { serviceDemander, serviceProvider, deviceUser, needAccount, applyCheckApi };
});

/** The founder is its first member and administrator; what else it is here, the office decides. */
post<CorpRegistry>(`${root}/add`, ({ session: { user }, body }) => {
  const { corpName = '', shortName = '', district = '', address = '', telephone = '' } = body;
  if (![corpName, shortName, district, address, telephone].every(Boolean)) {
    refuse('请填写完整的企业信息！');
  }
  checkName(corpName);
  const corpId = `${Math.max(...corps.map((one) => Number(one.corpId))) + 1}`;
  const known = { corpId, corpName, shortName, district, address, telephone };
  const added = corp({ ...known, admins: [user.userId], verify: 0 });
  corps.push(Object.assign(added, details(body)));
  user.corps.push({ corpId, role: 'manager' });
});

post<CorpRegistry>(`${root}/updateMy`, ({ session, body }) => {
  const found = corpOf(session, body.corpId);
  if (found.regUserId !== session.user.userId) refuse('您不是该企业的注册人！');
  update(found, body);
});

post<CorpRegistry>(`${root}/update`, ({ session, body }) => {
  const found = corpOf(session, body.corpId);
  if (!rightsIn(session, found).includes(UasRight.CORP_REG_MOD)) refuse('您没有此权限！');
  update(found, body);
});

/** Finds the corporations whose name or address holds the text. */
post<Pager & { mobileFilter: string }>(`${root}/query`, ({ session: { user }, body }) => {
  const found = corps.flatMap((one): FoundCorp[] => {
    const { corpId, corpName, logoImg, address } = one;
    const { region } = regionOf(one);
    if (!contains(`${corpName} ${region}${address}`, body.mobileFilter)) return [];
    const inCorp = user.corps.some((membership) => membership.corpId === corpId);
    return [{ corpId, corpName, logoImg, region, address, inCorp }];
  });
  return pageOf(found, body);
});

function rightsIn({ user }: Session, { corpId }: RegisteredCorp): readonly string[] {
  const membership = user.corps.find((one) => one.corpId === corpId);
  return membership ? roles[membership.role] : [];
}

/** Once the office has verified a corporation, its record stands. */
function update(found: RegisteredCorp, body: Partial<CorpRegistry>): void {
  if (found.verify) refuse('企业已认证，不能修改！');
  const { corpName, shortName, province = '', city = '', district = '' } = body;
  if (!corpName || !shortName) refuse('请填写完整的企业信息！');
  checkName(corpName, found);
  const { address = '', telephone = '' } = body;
  const known = { corpName, shortName, province, city, district, address, telephone };
  Object.assign(found, known, details(body));
}

/** Refuses a name that another corporation already has. */
function checkName(corpName: string, own?: RegisteredCorp): void {
  if (corps.some((one) => one !== own && one.corpName === corpName)) refuse('该企业已注册！');
}

/** A logo that isn't sent stays as it is. */
function details({ industry, business, staffQty, website, logoImg }: Partial<CorpRegistry>) {
  const said = { industry, business, staffQty, website, ...(logoImg && { logoImg }) };
  return said;
}
