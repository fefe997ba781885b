import { randomInt } from 'node:crypto';
import { records } from '../records.ts';
import { publicPost, refuse } from '../router.ts';

interface SmsCode {
  mobile: string;
  code: string;
  expires: number;
  triesLeft: number;
}

const lifetime = 5 * 60_000;
/** A little less than the minute that the app counts down. */
const pause = 55_000;

/** At most one for each number: a new code replaces the last. */
export const smsCodes = records<SmsCode>(() => []);

publicPost<{ mobile: string }>('/api/auth/validate/sms-code', ({ body: { mobile = '' } }) => {
  if (!/^1\d{10}$/.test(mobile)) refuse('手机号码格式不正确！');
  const last = smsCodes.find((one) => one.mobile === mobile);
  if (last && last.expires - lifetime + pause > Date.now())
    refuse('获取验证码过于频繁，请稍后再试！');
  forget(mobile);
  const code = `${randomInt(1_000_000)}`.padStart(6, '0');
  smsCodes.push({ mobile, code, expires: Date.now() + lifetime, triesLeft: 5 });
  // There is nobody here who sends messages.
  console.log(`SMS to ${mobile}: ${code}`);
});

/** Proves that the number's owner calls; the right code is used up by it. */
export function useSmsCode(mobile: string, code = ''): void {
  const sent = smsCodes.find((one) => one.mobile === mobile);
  if (!sent || sent.expires < Date.now() || sent.triesLeft-- <= 0) {
    refuse('短信验证码已失效，请重新获取！');
  }
  if (sent.code !== code) refuse('短信验证码错误！');
  forget(mobile);
}

function forget(mobile: string): void {
  const index = smsCodes.findIndex((one) => one.mobile === mobile);
  if (index >= 0) smsCodes.splice(index, 1);
}
