import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import { hasArrived, type CaseDetail } from '../../src/app/ops/frame/case-record.ts';
import { klGet, klPost } from '../kl-router.ts';
import { publicGet } from '../router.ts';
import { showPicture } from '../world/files.ts';
import { allowCaseStep, caseFlags } from '../world/kl-case-steps.ts';
import { closeChecks } from '../world/kl-close-checks.ts';
import { caseDto, caseTraces } from '../world/kl-rows.ts';
import { findCases, readCase } from '../world/kl-search.ts';

klGet('atmcase/detail/:workCode', ({ session, path }): CaseDetail => {
  const one = readCase(session, path['workCode']);
  return {
    caseDto: caseDto(one),
    caseTraceDtoList: caseTraces(one),
    ...caseFlags(session, one),
  };
});

/** Closed, but not audited yet. */
klPost('atmcase/listCloseNoAuditCase', ({ session }) => {
  const workStatuses = [WorkStatus.TO_EVALUATE, WorkStatus.CLOSED].join();
  return findCases(session, { ifUserKey: 'Y', workStatuses })
    .filter(({ hasAudit }) => hasAudit !== 20)
    .map(caseDto);
});

/** An `<img>` loads it, which sends no token: the long ids can't be guessed. */
publicGet(
  '/api/wendro/kl/file/showQmxCaseImg/corpId/:corpId/userId/:userId/fileId/:fileId',
  ({ path }) => showPicture(path['fileId']),
);

interface WorkCode {
  workCode: string;
}

/** Why no parts can be replaced now; empty when they can. */
klPost<WorkCode>('atmcase/checkYjCase', ({ session, body }) =>
  hasArrived(readCase(session, body.workCode)) ? '' : '请先签到再更换备件！',
);

for (const [endpoint, check] of Object.entries(closeChecks)) {
  klPost<WorkCode>(endpoint, ({ session, body }) => {
    const [returnCode, message] = check(readCase(session, body.workCode)) || [1, ''];
    return { returnCode, message };
  });
}

klPost<WorkCode & { monitorState: number }>(
  'atmcase/dealMonitorCaseSubmit',
  ({ session, body: { workCode, monitorState } }) => {
    const begins = monitorState === 0;
    const step = begins ? 'monitor' : 'endMonitoring';
    allowCaseStep(session, readCase(session, workCode), step).take({ monitored: begins });
    return { message: begins ? '设置监控成功！' : '撤消监控成功！' };
  },
);
