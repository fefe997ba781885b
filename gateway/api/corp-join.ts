import { randomInt } from 'node:crypto';
import { records } from '../records.ts';
import { post, refuse, Told } from '../router.ts';
import { joinApplies, type JoinApply } from '../world/corp-applies.ts';
import { findCorp, join, type RegisteredCorp } from '../world/corps.ts';
import type { User } from '../world/users.ts';

interface Request extends JoinApply {
  autoJoin: boolean;
  captcha: number;
}

interface AccountCode extends Pick<JoinApply, 'corpId' | 'userId' | 'account'> {
  code: number;
  expires: number;
  triesLeft: number;
}

const lifetime = 5 * 60_000;
export const accountCodes = records<AccountCode>(() => []);

/** Asks the corporation; or it is joined at once, by a code for the staff account. */
post<Request>('/api/uas/corp-user/join/apply', ({ session: { user }, body }) => {
  const found = findCorp(body.corpId);
  const { corpId } = found;
  if (user.corps.some((one) => one.corpId === corpId)) refuse('您已经是该企业的成员！');
  const { account = '', userName = '', applyNote = '' } = body;
  if (!body.autoJoin) {
    if (found.needAccount && !account) refuse('请填写企业员工账号！');
    if (!userName) refuse('请填写真实姓名！');
    forget(joinApplies, user, corpId);
    joinApplies.push({ corpId, userId: user.userId, userName, account, applyNote });
    return new Told('申请已发送');
  }
  if (!found.applyCheckApi) refuse('该企业暂不支持自动审核！');
  if (!found.accounts.includes(account)) refuse('企业员工账号不存在！');
  if (body.captcha === undefined) return sendCode(user, found, account);
  useCode(user, found, account, body.captcha);
  forget(joinApplies, user, corpId);
  return join(user, found, userName);
});

function sendCode(user: User, { corpId, shortName }: RegisteredCorp, account: string): Told {
  forget(accountCodes, user, corpId);
  const code = randomInt(100_000, 1_000_000);
  const valid = { code, expires: Date.now() + lifetime, triesLeft: 5 };
  accountCodes.push({ corpId, userId: user.userId, account, ...valid });
  // There is no such service here that would tell its staff.
  console.log(`${shortName}, code for ${account}: ${code}`);
  return new Told('验证码已发送至您的企业账号');
}

function useCode({ userId }: User, { corpId }: RegisteredCorp, account: string, code: number) {
  const sent = accountCodes.find(
    (one) => one.userId === userId && one.corpId === corpId && one.account === account,
  );
  if (!sent || sent.expires < Date.now() || sent.triesLeft-- <= 0) {
    refuse('验证码已失效，请重新获取！');
  }
  if (sent.code !== Number(code)) refuse('验证码错误！');
  accountCodes.splice(accountCodes.indexOf(sent), 1);
}

/** At most one of a user for each corporation: a new one replaces the last. */
function forget<Row extends Pick<JoinApply, 'corpId' | 'userId'>>(
  rows: Row[],
  { userId }: User,
  corpId: string,
): void {
  const index = rows.findIndex((one) => one.userId === userId && one.corpId === corpId);
  if (index >= 0) rows.splice(index, 1);
}
