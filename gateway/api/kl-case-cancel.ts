/*
 * Cancels a CASE in two calls: the GET prepares the step and gives the form the CASE with the
 * escorts of its site, the POST takes the step with the reason and the chosen escort.
 */
import { klGet, klPost } from '../kl-router.ts';
import { refuse } from '../router.ts';
import { siteOf } from '../world/kl-banks.ts';
import { allowCaseStep, prepareCaseStep } from '../world/kl-case-steps.ts';
import { caseDto } from '../world/kl-rows.ts';
import { readCase } from '../world/kl-search.ts';

klGet('atmcase/cancelCase/:workCode', ({ session, path }) => {
  const one = readCase(session, path['workCode']);
  prepareCaseStep(session, one, 'cancel');
  return { work: caseDto(one), setEScortNameAndPhone: siteOf(one.deviceBranch)?.escorts };
});

interface Cancelling {
  workCode: string;
  modTime: string;
  cancelReason: string;
  escortName: string;
  escortPhone: string;
}

klPost<Cancelling>('atmcase/cancelCaseSubmit', ({ session, body }) => {
  const { workCode, modTime, cancelReason, escortName, escortPhone } = body;
  // The step is asked for before the fields are checked but taken only after them, so a form
  // without a reason or an escort never reaches `take`.
  const step = allowCaseStep(session, readCase(session, workCode), 'cancel', modTime);
  if (!cancelReason) refuse('请填写取消原因！');
  if (!escortName || !escortPhone) refuse('请填写行方陪同人员！');
  step.take(
    { finishDescription: cancelReason },
    `原因：${cancelReason}`,
    `行方陪同人员：${escortName} ${escortPhone}`,
  );
});
