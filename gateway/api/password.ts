import { post, publicPost, refuse, Told } from '../router.ts';
import { users } from '../world/users.ts';
import { useSmsCode } from './sms.ts';

interface PasswordChange {
  mobile: string;
  smsCode: string;
  newPassword: string;
}

/** Also for the first password of an account. */
publicPost<PasswordChange>('/api/uas/account/password/changeBySms', ({ body }) => {
  const { mobile = '', smsCode, newPassword = '' } = body;
  const user = users.find((one) => one.mobile === mobile) ?? refuse('该手机号码尚未注册！');
  if (newPassword.length < 6) refuse('密码长度不能少于6位！');
  useSmsCode(mobile, smsCode);
  Object.assign(user, { password: newPassword, existPassword: true });
  return new Told('密码修改成功，请重新登录！');
});

interface Passwords {
  oldPassword: string;
  newPassword: string;
}

post<Passwords>('/api/uas/account/password/change', ({ session: { user }, body }) => {
  const { oldPassword, newPassword = '' } = body;
  // The new one is right too: the answer to the first try may have got lost.
  if (!user.password || ![oldPassword, newPassword].includes(user.password)) refuse('旧密码错误！');
  if (newPassword.length < 6) refuse('密码长度不能少于6位！');
  user.password = newPassword;
});
