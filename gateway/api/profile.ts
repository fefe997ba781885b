import type { UserInfo } from '../../src/app/core/user.ts';
import { post, refuse } from '../router.ts';
import { users } from '../world/users.ts';

const root = '/api/uas/account';

post<{ sex: string }>(`${root}/updateSex`, ({ session, body: { sex = '' } }) => {
  if (!['1', '2'].includes(sex)) refuse('请选择性别！');
  session.user.sex = sex;
});

post<{ nickname: string }>(`${root}/updateNickname`, ({ session, body: { nickname = '' } }) => {
  session.user.nickname = text(nickname, 30) || refuse('昵称不能为空！');
});

post<{ signature: string }>(`${root}/updateSignature`, ({ session, body }) => {
  session.user.signature = text(body.signature, 100);
});

post<{ emailAddress: string }>(`${root}/updateMail`, ({ session, body }) => {
  const email = text(body.emailAddress, 50);
  if (email && !/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email)) refuse('邮箱格式不正确！');
  session.user.email = email;
});

post<{ logonId: string }>(`${root}/updateLoginId`, ({ session, body }) => {
  const logonId = text(body.logonId, 30);
  if (logonId && isTaken(session.user, { logonId })) refuse('该登录名已被使用！');
  session.user.logonId = logonId;
});

function text(value: unknown, longest: number): string {
  const given = typeof value === 'string' ? value : '';
  return given.length > longest ? refuse(`长度不能超过${longest}个字符！`) : given;
}

function isTaken({ userId }: UserInfo, { logonId }: Pick<UserInfo, 'logonId'>): boolean {
  return users.some((one) => one.userId !== userId && one.logonId === logonId);
}
