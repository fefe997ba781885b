import type { Pager } from '../../src/app/core/server-reply.ts';
import { pageOf } from '../records.ts';
import { post } from '../router.ts';
import { areasTo } from '../world/areas.ts';
import { customers, deviceBranches } from '../world/customers.ts';
import { demanderOf, demandersOf } from '../world/demanders.ts';

interface CustomerQuery extends Pager {
  demanderCorp: string;
  customCorpName: string;
}

post<CustomerQuery>('/api/wendro/demander-custom/query', ({ session, body }) => {
  const demander = demanderOf(session, body.demanderCorp);
  const found = customers
    .filter(({ demanderCorp }) => demanderCorp === demander)
    .filter(({ customCorpName }) => customCorpName.includes(body.customCorpName ?? ''));
  return pageOf(found, body);
});

interface BranchQuery extends Pager {
  customId: string;
  matchFilter: string;
}

/** Where a customer's machines stand; nothing for one that the caller doesn't know. */
post<BranchQuery>('/api/wendro/device-branch/custom/query', ({ session, body }) => {
  const { matchFilter = '' } = body;
  const demanders = demandersOf(session).map(({ corpId }) => corpId);
  const customer = customers.find(({ customId }) => customId === body.customId);
  const found = deviceBranches
    .filter(
      ({ customId }) =>
        customId === customer?.customId && demanders.includes(customer.demanderCorp),
    )
    .filter(({ branchName, address }) =>
      [branchName, address].some((text) => text.includes(matchFilter)),
    )
    .map((branch) => ({
      ...branch,
      branchPhone: branch.contactPhone,
      areaName: areasTo(branch.district)
        .map(({ label }) => label)
        .join(''),
    }));
  return pageOf(found, body);
});
