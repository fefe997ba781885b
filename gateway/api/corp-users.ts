import type { Pager } from '../../src/app/core/server/server-reply.ts';
import { pageOf } from '../records.ts';
import { post, refuse, type Session } from '../router.ts';
import { contains } from '../world/matching.ts';
import { belongsTo, users, type User } from '../world/users.ts';

interface Query extends Pager {
  corpId: string;
  mobileFilter: string;
}

post<Query>('/api/uas/corp-user/query', ({ session, body }) =>
  pageOf(
    usersOf(session, body).map(({ userId, userName, mobile }) => ({ userId, userName, mobile })),
    body,
  ),
);

/** The corporation's people without their phone numbers, for lists that need only names. */
post<Query>('/api/uas/corp-user/listCorpUser', ({ session, body }) =>
  pageOf(
    usersOf(session, body).map(({ userId, userName }) => ({ userId, userName })),
    body,
  ),
);

function usersOf(session: Session, query: Partial<Query>): User[] {
  const { corpId = session.corpId, mobileFilter } = query;
  if (!belongsTo(corpId, session.user)) refuse('您不属于该企业！');
  return users
    .filter((user) => belongsTo(corpId, user))
    .filter(({ userName, mobile }) => contains(`${userName} ${mobile}`, mobileFilter));
}
