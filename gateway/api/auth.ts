import settings from '../../src/environments/settings.json' with { type: 'json' };
import { records } from '../records.ts';
import { publicPost, refuse } from '../router.ts';
import { signIn, signOut, tokens } from '../session.ts';
import { users } from '../world/users.ts';
import { useCaptcha } from './captcha.ts';
import { useSmsCode } from './sms.ts';

const client = { client_id: 'tqa-mobile', client_secret: settings.client_secret };
const basic = `Basic ${btoa(`${client.client_id}:${client.client_secret}`)}`;

/** So many wrong passwords in a row, and the number can't sign in without a captcha. */
const freeTries = 3;
const failures = records<{ mobile: string; inRow: number }>(() => []);

interface PasswordGrant {
  mobile: string;
  password: string;
  captchaId: string;
  captchaCode: string;
}

publicPost<PasswordGrant>('/api/auth/oauth/mobile/token', ({ body, headers }) => {
  checkClient(headers.get('Authorization') === basic);
  const { mobile = '', password, captchaId, captchaCode } = body;
  let failed = failures.find((one) => one.mobile === mobile);
  if (!failed) failures.push((failed = { mobile, inRow: 0 }));
  if (captchaId || failed.inRow >= freeTries) useCaptcha(captchaId, captchaCode);
  const user = users.find((one) => one.mobile === mobile);
  // An account without a password can't be entered with an empty one.
  if (!user?.password || user.password !== password) {
    // Whoever registers the number later shall not have to answer for it.
    if (user) failed.inRow++;
    refuse('账号或密码错误！');
  }
  failed.inRow = 0;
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

/** The old pair lives on: calls that are under way carry it, and this reply may get lost. */
publicPost<RefreshGrant>('/api/auth/oauth/token', ({ body }) => {
  const { client_id, client_secret, refresh_token } = body;
  checkClient(client_id === client.client_id && client_secret === client.client_secret);
  const token = tokens.find((one) => refresh_token && one.refresh_token === refresh_token);
  const user = users.find(({ userId }) => userId === token?.userId);
  if (!token || !user) refuse('未登录或登录已过期，请重新登录。');
  return signIn(user, token.origin);
});

publicPost<{ token: string }>('/api/auth/oauth/remove/token', ({ body }) => signOut(body.token));

function checkClient(known: boolean): void {
  if (!known) refuse('客户端未授权！');
}
