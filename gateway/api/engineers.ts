import type { Pager } from '../../src/app/core/server/server-reply.ts';
import { pageOf } from '../records.ts';
import { post, type Session } from '../router.ts';
import { branches } from '../world/branches.ts';
import { depots } from '../world/depots.ts';
import { contains } from '../world/matching.ts';
import { users } from '../world/users.ts';

interface Query extends Pager {
  workId: string;
  serviceBranch: string;
  userName: string;
}

/** Who can be assigned to a work order: the engineers of the company's branches. */
post<Query>('/api/wendro/work-assign/engineers', ({ session, body }) =>
  pageOf(branchEngineers(session, body), body),
);

/** Who can help with one: while no branch is asked for, also those who belong to none. */
post<Query>('/api/wendro/work-assign/allEngineers', ({ session, body }) =>
  pageOf((body.serviceBranch ? branchEngineers : engineers)(session, body), body),
);

/** The people of a station, or of the station that draws on a depot. */
post<{ branchId: string; userName: string }>(
  '/api/wendro/service-branch-user/list',
  ({ session, body: { branchId, userName } }) => {
    const depot = depots.find(({ id }) => id === branchId);
    return branchEngineers(session, { serviceBranch: depot?.branchId ?? branchId, userName });
  },
);

export function branchEngineers(session: Session, query: Partial<Query> = {}) {
  const ids = stationedIn(session, query.serviceBranch);
  return engineers(session, query).filter(({ userId }) => ids.includes(userId));
}

function stationedIn(session: Session, serviceBranch?: string): string[] {
  return branches
    .filter(({ corpId }) => corpId === session.corpId)
    .filter(({ branchId }) => !serviceBranch || branchId === serviceBranch)
    .flatMap(({ engineerIds }) => engineerIds);
}

/** By their role, or because they work from a branch: so do some of the maker's managers. */
function engineers(session: Session, query: Partial<Query>) {
  const stationed = stationedIn(session);
  return users
    .filter(({ userId, corps }) =>
      corps.some(
        ({ corpId, role }) =>
          corpId === session.corpId &&
          (role === 'engineer' || role === 'makerEngineer' || stationed.includes(userId)),
      ),
    )
    .filter(({ userName }) => contains(userName, query.userName))
    .map(({ userId, userName, mobile }) => ({ userId, userName, mobile }));
}
