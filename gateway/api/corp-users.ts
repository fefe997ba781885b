import type { Pager } from '../../src/app/core/server-reply.ts';
import { pageOf } from '../records.ts';
import { post, refuse } from '../router.ts';
import { belongsTo, users } from '../world/users.ts';

interface Query extends Pager {
  corpId: string;
  mobileFilter: string;
}

post<Query>('/api/uas/corp-user/query', ({ session, body }) => {
  const { corpId = session.corpId, mobileFilter = '' } = body;
  if (!belongsTo(corpId, session.user)) refuse('您不属于该企业！');
  const found = users
    .filter((user) => belongsTo(corpId, user))
    .filter(({ userName, mobile }) => `${userName} ${mobile}`.includes(mobileFilter))
    .map(({ userId, userName, mobile }) => ({ userId, userName, mobile }));
  return pageOf(found, body);
});
