import settings from '../../src/environments/settings.json' with { type: 'json' };
import { checkPassword, wrongInRow } from '../passwords.ts';
import { publicPost, refuse } from '../router.ts';
import { refresh, signIn, signOut } from '../session.ts';
import { users } from '../world/users.ts';
import { useCaptcha } from './captcha.ts';
import { useSmsCode } from './sms.ts';

const client = { client_id: 'tqa-mobile', client_secret: settings.client_secret };
const basic = `Basic ${btoa(`${client.client_id}:${client.client_secret}`)}`;

/** After this many wrong passwords in a row, a phone number can't sign in without a captcha. */
const freeTries = 3;
const wrong = '账号或密码错误！';

interface PasswordGrant {
  mobile: string;
  password: string;
  captchaId: string;
  captchaCode: string;
}

publicPost<PasswordGrant>('/api/auth/oauth/mobile/token', ({ body, headers }) => {
  checkClient(headers.get('Authorization') === basic);
  const { mobile = '', password, captchaId, captchaCode } = body;
  const user = users.find((one) => one.mobile === mobile);
  if (captchaId || (user && wrongInRow(user) >= freeTries)) useCaptcha(captchaId, captchaCode);
  if (!user) refuse(wrong);
  checkPassword(user, [password], wrong);
  return signIn(user);
});

publicPost<{ mobile: string; smsCode: string }>('/api/auth/oauth/sms/token', (call) => {
  checkClient(call.headers.get('Authorization') === basic);
  const { mobile = '', smsCode } = call.body;
  const user = users.find((one) => one.mobile === mobile) ?? refuse('该手机号码尚未注册！');
  useSmsCode(mobile, smsCode);
  return signIn(user);
});

type RefreshGrant = typeof client & { refresh_token: string };

publicPost<RefreshGrant>('/api/auth/oauth/token', ({ body }) => {
  const { client_id, client_secret, refresh_token } = body;
  checkClient(client_id === client.client_id && client_secret === client.client_secret);
  return refresh(refresh_token) ?? refuse('未登录或登录已过期，请重新登录。');
});

publicPost<{ token: string }>('/api/auth/oauth/remove/token', ({ body }) => signOut(body.token));

function checkClient(known: boolean): void {
  if (!known) refuse('客户端未授权！');
}
