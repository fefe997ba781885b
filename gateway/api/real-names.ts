import type { Identity, UserRealInfo } from '../../src/app/personal/real-name/user-real-info.ts';
import { records } from '../records.ts';
import { get, post, refuse } from '../router.ts';
import { users } from '../world/users.ts';

/** The identity cards of certified users. */
const idCards = records<Identity & { userId: string }>(() =>
  users
    .filter(({ isUserReal }) => isUserReal)
    .map(({ userId, userName }) => ({
      userId,
      username: userName,
      idCard: `33010219900101${userId}`,
    })),
);

get('/api/uas/user-real/get', ({ session }): UserRealInfo => {
  const { userId, mobile } = session.user;
  const { username = '', idCard } = idCards.find((one) => one.userId === userId) ?? {};
  return { mobile, username, idCard: idCard && masked(idCard), alipay: false, wx: false };
});

post<Identity>('/api/uas/account/certify/id-card', ({ session, body }) => {
  const { idCard = '', username = '' } = body;
  const { user } = session;
  if (!username || !/^(\d{15}|\d{17}[\dXx])$/.test(idCard)) refuse('姓名或身份证号不正确！');
  if (idCards.some(({ userId }) => userId === user.userId)) refuse('您已完成实名认证！');
  if (idCards.some((one) => one.idCard === idCard)) refuse('该身份证已被其他账号认证！');
  idCards.push({ userId: user.userId, username, idCard });
  Object.assign(user, { userName: username, isUserReal: true });
});

/** Nobody who sees the screen or an address learns the number. */
function masked(idCard: string): string {
  return idCard.slice(0, 4) + '*'.repeat(idCard.length - 8) + idCard.slice(-4);
}
