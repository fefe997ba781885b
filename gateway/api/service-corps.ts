import type { Pager } from '../../src/app/core/server/server-reply.ts';
import { pageOf } from '../records.ts';
import { post } from '../router.ts';
import { demanderOf } from '../world/demanders.ts';
import { contains } from '../world/matching.ts';
import { serviceCorps } from '../world/service-corps.ts';

interface Query extends Pager {
  enabled: string;
  demanderCorp: string;
  mobileFilter: string;
}

/** To whom a demander can give his orders. */
post<Query>('/api/wendro/demander-service/query', ({ session, body }) => {
  const { enabled, demanderCorp, mobileFilter } = body;
  demanderOf(session, demanderCorp);
  const found = serviceCorps.filter(
    (corp) =>
      (!enabled || corp.enabled === enabled) &&
      contains([corp.serviceCorpName, corp.telephone, corp.address].join(' '), mobileFilter),
  );
  return pageOf(found, body);
});
