import type { CorpAdmin, CorpMember } from '../../src/app/corp/corp-record.ts';
import { get, post, refuse } from '../router.ts';
import { corpOf, corpUnder } from '../world/corps.ts';
import { belongsTo, users } from '../world/users.ts';

get('/api/uas/corp-admin/list/:corpId', ({ session, path }) => {
  const { admins } = corpOf(session, path['corpId']);
  return users
    .filter(({ userId }) => admins.includes(userId))
    .map(({ userName, faceImg }): CorpAdmin => ({ userName, faceImg }));
});

post<{ corpId: string; userName: string }>('/api/uas/corp-user/user/list', ({ session, body }) => {
  const { corpId, admins } = corpOf(session, body.corpId);
  const { userName = '' } = body;
  return users
    .filter((user) => belongsTo(corpId, user))
    .filter((user) => `${user.userName} ${user.nickname}`.includes(userName))
    .map(({ userId, nickname: nickName, faceImg }): CorpMember => ({
      userId,
      nickName,
      faceImg,
      admin: admins.includes(userId),
    }));
});

post<{ corpId: string; userId: string }>('/api/uas/corp-admin/add', ({ session, body }) => {
  const { corpId, admins } = corpUnder(session, body.corpId);
  const user = users.find(({ userId }) => userId === body.userId);
  if (!user || !belongsTo(corpId, user)) refuse('该用户不属于该企业！');
  if (!admins.includes(user.userId)) admins.push(user.userId);
});
