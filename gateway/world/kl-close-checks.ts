import { CaseStatus } from '../../src/app/ops/frame/case-record.ts';
import { isOrvb, type Case } from './kl-cases.ts';
import { missingMedia } from './kl-orvb-registers.ts';
import { caseStatusOf } from './kl-rows.ts';

/** Why a CASE can't be closed yet: by the number the app knows where that is mended. */
type Refusal = readonly [returnCode: number, message: string];

/** What the app asks before it opens the closing form, by the addresses of the questions. */
export const closeChecks: Readonly<Record<string, (one: Case) => Refusal | false>> = {
  'atmcase/checkCaseStatusWoResult': (one) => {
    const status = caseStatusOf(one);
    return status !== CaseStatus.OPEN && [2, `CASE已${status}，不能关闭！`];
  },
  'atmcase/checkFaceSignForCloseCase': ({ customId, faces }) =>
    isOrvb(customId) && !faces.length && [2, '请先进行人脸签到！'],
  'atmcase/checkEscortSignInForCloseCase': ({ customId, escort }) =>
    isOrvb(customId) && !escort && [2, '行方陪同人员尚未签到！'],
  'orvb/media/checkMediaByClose': (one) => {
    const missing = missingMedia(one);
    return missing.length > 0 && [2, `机器${missing.join()}更换过硬盘，请先登记Orvb介质交接！`];
  },
};
