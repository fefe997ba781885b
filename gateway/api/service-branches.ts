import type { Pager } from '../../src/app/core/server/server-reply.ts';
import { pageOf } from '../records.ts';
import { get, post, refuse } from '../router.ts';
import { areasTo } from '../world/areas.ts';
import { branches, type Branch } from '../world/branches.ts';
import { contains } from '../world/matching.ts';
import { belongsTo, users } from '../world/users.ts';

interface Query extends Pager {
  /** Without one, the branches of all companies are listed. */
  serviceCorp: string;
  enabled: string;
  areaCode: string;
  mobileFilter: string;
}

post<Query>('/api/wendro/service-branch/query', ({ session, body }) => {
  const { serviceCorp, enabled, areaCode = '', mobileFilter } = body;
  if (serviceCorp && !belongsTo(serviceCorp, session.user)) refuse('您不属于该企业！');
  const found = branches
    .filter(({ corpId }) => !serviceCorp || corpId === serviceCorp)
    .filter((branch) => !enabled || branch.enabled === enabled)
    .filter((branch) => branch.areaCode.startsWith(areaCode))
    .map(branchInfo)
    .filter(({ branchName, contactName, contactPhone, address }) =>
      contains([branchName, contactName, contactPhone, address].join(' '), mobileFilter),
    );
  return pageOf(found, body);
});

get('/api/wendro/service-branch/user/:userId', ({ session, path }) => {
  const { userId } = session.user;
  if (path['userId'] !== userId) refuse('只能查询本人所属的服务网点！');
  return branches
    .filter(({ corpId, engineerIds }) => corpId === session.corpId && engineerIds.includes(userId))
    .map(branchInfo);
});

get('/api/wendro/service-branch/:branchId', ({ path }) => {
  const branch = branches.find(({ branchId }) => branchId === path['branchId']);
  return branchInfo(branch ?? refuse('服务网点不存在！'));
});

/** A branch as the app sees it. */
function branchInfo({ branchId, branchName, typeName, phone, address, ...branch }: Branch) {
  return {
    branchId,
    branchName,
    typeName,
    region: areasTo(branch.areaCode)
      .map(({ label }) => label)
      .join(''),
    contactName: users.find(({ userId }) => userId === branch.managerId)?.userName ?? '',
    contactPhone: phone,
    address,
  };
}
