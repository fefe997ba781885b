import type { Pager } from '../../src/app/core/server-reply.ts';
import { pageOf } from '../records.ts';
import { post, type Session } from '../router.ts';
import { branches } from '../world/branches.ts';
import { depots } from '../world/depots.ts';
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

function branchEngineers(session: Session, query: Partial<Query>) {
  const { serviceBranch } = query;
  const ids = branches
    .filter(({ corpId }) => corpId === session.corpId)
    .filter(({ branchId }) => !serviceBranch || branchId === serviceBranch)
    .flatMap(({ engineerIds }) => engineerIds);
  return engineers(session, query).filter(({ userId }) => ids.includes(userId));
}

function engineers({ corpId }: Session, { userName: text = '' }: Partial<Query>) {
  return users
    .filter(({ corps }) => corps.some((one) => one.corpId === corpId && one.role === 'engineer'))
    .filter(({ userName }) => userName.includes(text))
    .map(({ userId, userName, mobile }) => ({ userId, userName, mobile }));
}
