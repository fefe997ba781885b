import { checkPassword, setPassword } from '../passwords.ts';
import { post, publicPost, refuse, Success } from '../router.ts';
import { signOutElsewhere } from '../session.ts';
import { users } from '../world/users.ts';
import { useSmsCode } from './sms.ts';

interface PasswordChange {
  mobile: string;
  smsCode: string;
  newPassword: string;
}

/** Changes a password, or sets the first one of an account. */
publicPost<PasswordChange>('/api/uas/account/password/changeBySms', ({ body }) => {
  const { mobile = '', smsCode, newPassword = '' } = body;
  const user = users.find((one) => one.mobile === mobile) ?? refuse('该手机号码尚未注册！');
  if (newPassword.length < 6) refuse('密码长度不能少于6位！');
  useSmsCode(mobile, smsCode);
  // His first one he sets while he is signed in, and this call doesn't tell where.
  if (user.password) signOutElsewhere(user);
  setPassword(user, newPassword);
  user.existPassword = true;
  return new Success('密码修改成功，请重新登录！');
});

interface Passwords {
  oldPassword: string;
  newPassword: string;
}

post<Passwords>('/api/uas/account/password/change', ({ session, body }) => {
  const { oldPassword, newPassword = '' } = body;
  // The new one is right too: the answer to the first try may have got lost.
  checkPassword(session.user, [oldPassword, newPassword], '旧密码错误！');
  if (newPassword.length < 6) refuse('密码长度不能少于6位！');
  setPassword(session.user, newPassword);
  signOutElsewhere(session.user, session);
});
