import { post, refuse, Success } from '../router.ts';
import { verifications, type Verification } from '../world/corp-applies.ts';
import { corpUnder } from '../world/corps.ts';
import { files } from '../world/files.ts';

post<Verification>('/api/uas/corp-verify/apply', ({ session, body }) => {
  const { corpId, corpName = '', city = '', address = '', larName = '', larIdCard = '' } = body;
  const found = corpUnder(session, corpId);
  if (found.verify) refuse('该企业已认证！');
  if (found.verifyAppStatus) refuse('该企业已经申请认证，请等待审核结果!');
  // A credit code with more digits than a number keeps arrives as a text.
  const creditCode = `${body.creditCode ?? ''}`;
  if (!/^\d{1,20}$/.test(creditCode)) refuse('统一社会信用代码格式不正确！');
  if (!/^\d{17}[\dXx]$/.test(larIdCard)) refuse('法人代表身份证号格式不正确！');
  const license = files.find(({ fileId }) => fileId === body.licenseFileId);
  if (!license) refuse('请上传加盖公章的营业执照！');
  const told = { corpName, city, address, creditCode, larName, larIdCard };
  verifications.push({ ...told, corpId: found.corpId, licenseFileId: license.fileId });
  found.verifyAppStatus = 1;
  return new Success('认证申请已提交，请等待审核！');
});
