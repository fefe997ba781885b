import { publicPost, refuse } from '../router.ts';
import { codesNamed } from '../sent-codes.ts';

const codes = codesNamed('短信验证码');

export const { sent: smsCodes, use: useSmsCode } = codes;

publicPost<{ mobile: string }>('/api/auth/validate/sms-code', ({ body: { mobile = '' } }) => {
  if (!/^1\d{10}$/.test(mobile)) refuse('手机号码格式不正确！');
  // No SMS leaves this gateway: whoever tries the app reads the code here.
  console.log(`SMS to ${mobile}: ${codes.send(mobile)}`);
});
