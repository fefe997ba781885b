import type { Pager } from '../../src/app/core/server/server-reply.ts';
import type { DeviceBranchQuery } from '../../src/app/device/device-archive.ts';
import { pageOf } from '../records.ts';
import { get, post, refuse, type Session } from '../router.ts';
import { areasTo } from '../world/areas.ts';
import { customers, deviceBranches, type DeviceBranch } from '../world/customers.ts';
import { demanderOf, demandersOf } from '../world/demanders.ts';
import { contains } from '../world/matching.ts';

interface CustomerQuery extends Pager {
  demanderCorp: string;
  customCorpName: string;
}

post<CustomerQuery>('/api/wendro/demander-custom/query', ({ session, body }) => {
  const demander = demanderOf(session, body.demanderCorp);
  const found = customers
    .filter(({ demanderCorp }) => demanderCorp === demander)
    .filter(({ customCorpName }) => contains(customCorpName, body.customCorpName));
  return pageOf(found, body);
});

/** A corporation's customers, as far as their machines stand anywhere. */
get('/api/wendro/demander-custom/custom/list/:corpId', ({ session, path }) => {
  if (path['corpId'] !== session.corpId) refuse('您不属于该企业！');
  const placed = new Set(deviceBranches.map(({ customId }) => customId));
  return customersOf(session).filter(({ customId }) => placed.has(customId));
});

/** The branches of a customer, or while none is named, those of all customers in the list. */
post<DeviceBranchQuery & Pager>('/api/wendro/device-branch/custom/query', ({ session, body }) => {
  const { customId, upperBranchId, matchFilter, customOrCorpIdList = [] } = body;
  const listed = customOrCorpIdList.map(String);
  const ids = customersOf(session)
    .filter((customer) => {
      if (customId === 0) return customer.customCorp === session.corpId;
      if (customId) return customer.customId === customId;
      return listed.includes(customer.customId) || listed.includes(customer.customCorp);
    })
    .map((customer) => customer.customId);
  const found = deviceBranches
    .filter((branch) => ids.includes(branch.customId))
    .filter(
      (branch) =>
        upperBranchId === undefined || (branch.upperBranchId ?? '0') === `${upperBranchId}`,
    )
    .filter(({ branchName, contactName, contactPhone, address }) =>
      [branchName, contactName, contactPhone, address].some((text) => contains(text, matchFilter)),
    );
  const { list, total } = pageOf(found, body);
  return { list: list.map(branchInfo), total };
});

/** A corporation's own branches. */
post<{ customCorp: string; branchName: string } & Pager>(
  '/api/wendro/device-branch/query',
  ({ session, body }) => {
    const own = customersOf(session).filter(({ customCorp }) => customCorp === body.customCorp);
    const ids = own.map(({ customId }) => customId);
    const found = deviceBranches
      .filter(({ customId }) => ids.includes(customId))
      .filter(({ branchName }) => contains(branchName, body.branchName));
    const { list, total } = pageOf(found, body);
    return { list: list.map(branchInfo), total };
  },
);

get('/api/wendro/device-branch/count/:branchId', ({ session, path }) => {
  const { branchId } = readBranch(session, path['branchId']);
  return deviceBranches.filter(({ upperBranchId }) => upperBranchId === branchId).length;
});

get('/api/wendro/device-branch/:branchId', ({ session, path }) =>
  branchInfo(readBranch(session, path['branchId'])),
);

/** The customers of all demanders that the caller knows. */
function customersOf(session: Session) {
  const demanders = demandersOf(session).map(({ corpId }) => corpId);
  return customers.filter(({ demanderCorp }) => demanders.includes(demanderCorp));
}

function readBranch(session: Session, branchId?: string): DeviceBranch {
  const branch = deviceBranches.find((one) => one.branchId === branchId);
  const known = customersOf(session).some(({ customId }) => customId === branch?.customId);
  return branch && known ? branch : refuse('设备网点不存在！');
}

function branchInfo(branch: DeviceBranch) {
  return {
    ...branch,
    customCorpName: customers.find(({ customId }) => customId === branch.customId)?.customCorpName,
    branchPhone: branch.contactPhone,
    description: '周末不营业，进门请先联系值班人员',
    areaName: areasTo(branch.district)
      .map(({ label }) => label)
      .join(''),
  };
}
