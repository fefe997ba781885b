import { post, refuse, Success } from '../router.ts';
import { codesNamed } from '../sent-codes.ts';
import { joinApplies, type JoinApply } from '../world/corp-applies.ts';
import { findCorp, join } from '../world/corps.ts';
import type { User } from '../world/users.ts';

interface Request extends JoinApply {
  autoJoin: boolean;
  captcha: number;
}

/** Sent to the staff accounts. */
const codes = codesNamed('验证码');
export const { sent: accountCodes } = codes;

/** Asks the corporation; or it is joined at once, by a code for the staff account. */
post<Request>('/api/uas/corp-user/join/apply', ({ session: { user }, body }) => {
  const found = findCorp(body.corpId);
  const { corpId } = found;
  if (user.corps.some((one) => one.corpId === corpId)) refuse('您已经是该企业的成员！');
  const { account = '', userName = '', applyNote = '' } = body;
  if (!body.autoJoin) {
    if (found.needAccount && !account) refuse('请填写企业员工账号！');
    if (!userName) refuse('请填写真实姓名！');
    forget(user, corpId);
    joinApplies.push({ corpId, userId: user.userId, userName, account, applyNote });
    return new Success('申请已发送');
  }
  if (!found.applyCheckApi) refuse('该企业暂不支持自动审核！');
  if (!found.accounts.includes(account)) refuse('企业员工账号不存在！');
  const to = `${corpId} ${account}`;
  if (body.captcha === undefined) {
    // The corporation's own system would send the code to its staff; here one reads it in the log.
    console.log(`${found.shortName}, code for ${account}: ${codes.send(to)}`);
    return new Success('验证码已发送至您的企业账号');
  }
  codes.use(to, body.captcha);
  forget(user, corpId);
  return join(user, found, userName);
});

/** At most one request of a user for each corporation: a new one replaces the last. */
function forget({ userId }: User, corpId: string): void {
  const index = joinApplies.findIndex((one) => one.userId === userId && one.corpId === corpId);
  if (index >= 0) joinApplies.splice(index, 1);
}
