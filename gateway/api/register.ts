import { publicPost, refuse } from '../router.ts';
import { user, users } from '../world/users.ts';
import { useSmsCode } from './sms.ts';

publicPost<{ mobile: string }>('/api/uas/register/checkIsRegister', ({ body }) =>
  isRegistered(body.mobile),
);

interface Registration {
  mobile: string;
  smsCode: string;
  password: string;
}

publicPost<Registration>('/api/uas/register/mobile', ({ body }) => {
  const { mobile = '', smsCode, password = '' } = body;
  if (isRegistered(mobile)) refuse('该账号已被注册！');
  if (password.length < 6) refuse('密码长度不能少于6位！');
  useSmsCode(mobile, smsCode);
  const userId = `${Math.max(...users.map((one) => Number(one.userId))) + 1}`;
  const account = user(userId, `用户${mobile.slice(-4)}`, mobile, [], password);
  users.push({ ...account, isUserReal: false });
});

function isRegistered(mobile?: string): boolean {
  return users.some((one) => one.mobile === mobile);
}
