import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import { hasArrived, type CaseFlags } from '../../src/app/ops/frame/case-record.ts';
import type { Session } from '../router.ts';
import { isOrvb, type Case } from './kl-cases.ts';
import { moveWithCase } from './kl-repair-steps.ts';
import { caseStatusOf } from './kl-rows.ts';
import { stations } from './kl-staff.ts';
import { own, stepsOf, type Check, type Step } from './kl-steps.ts';
import { isIn } from './matching.ts';

const engineer: Check<Case> = ({ engineers }, { user }) =>
  !isIn(engineers, user.userId) && '只有该CASE的工程师才能进行此操作！';
/** The engineers, or the manager of their station. */
const staff: Check<Case> = (one, session) => !isManager(one, session) && engineer(one, session);
/** Only the first arrival counts. One bank also asks for a photo of the face, and for its own man's number. */
const unsigned: Check<Case> = (one) => {
  const isComplete = !isOrvb(one.customId) || (!!one.escort && one.faces.length > 0);
  return hasArrived(one) && isComplete && '该CASE已签到！';
};
const arrived: Check<Case> = (one) => !hasArrived(one) && '请先签到！';
const monitored: Check<Case> = (one) => !one.monitored && '该CASE未被监控！';
const unmonitored: Check<Case> = (one) => one.monitored && '该CASE已被监控！';
const ofOrvb: Check<Case> = ({ customId }) => !isOrvb(customId) && '该客户没有此项登记！';
const unaudited: Check<Case> = ({ hasAudit }) => hasAudit === 20 && '该CASE已通过审核！';

function isManager({ serviceBranch }: Case, { user }: Session): boolean {
  return stations.some((one) => one.branchId === serviceBranch && one.manager === user.userId);
}

const { TO_SIGN, IN_SERVICE, CLOSED, CANCELED } = WorkStatus;
const open: number[] = [TO_SIGN, IN_SERVICE];

export type CaseStepKey =
  | 'modify'
  | 'delay'
  | 'cancel'
  | 'sign'
  | 'replaceParts'
  | 'handOverMedia'
  | 'registerBankParts'
  | 'close'
  | 'supplyPhotos'
  | 'monitor'
  | 'endMonitoring';

/** Whatever users can do to a CASE. */
const steps: Record<CaseStepKey, Step<Case>> = {
  modify: { name: '修改CASE', from: open, checks: [staff] },
  delay: { name: 'CASE延期', from: open, checks: [staff] },
  cancel: { name: '取消CASE', from: open, to: CANCELED, checks: [staff], stamp: own },
  sign: { name: '签到', from: open, to: IN_SERVICE, checks: [engineer, unsigned] },
  // What a CASE lacks when it is closed can still be added.
  replaceParts: { name: '备件更换', from: [...open, CLOSED], checks: [engineer, unaudited] },
  handOverMedia: { name: 'Orvb介质交接', from: open, checks: [engineer, ofOrvb] },
  registerBankParts: { name: 'Orvb维修登记', from: open, checks: [engineer, ofOrvb] },
  close: { name: '关闭CASE', from: open, to: CLOSED, checks: [engineer], stamp: own },
  supplyPhotos: {
    name: '上传照片',
    from: [...open, CLOSED],
    checks: [engineer, arrived, unaudited],
  },
  monitor: { name: '设置监控', from: open, checks: [staff, unmonitored] },
  endMonitoring: { name: '撤消监控', from: open, checks: [staff, monitored] },
};

const { may, prepare, allow } = stepsOf('CASE', caseStatusOf, steps);

export const mayStepCase = may;

/** By them the app offers its buttons. */
const flags: Record<keyof CaseFlags, CaseStepKey> = {
  signFlag: 'sign',
  partReplaceFlag: 'replaceParts',
  orvbMediaFlag: 'handOverMedia',
  modCaseFlag: 'modify',
  finishFlag: 'close',
  cancelFlag: 'cancel',
  delayFlag: 'delay',
  setMonitorFlag: 'monitor',
  cancelMonitorFlag: 'endMonitoring',
};

export function caseFlags(session: Session, one: Case): CaseFlags {
  const marks = Object.entries(flags).map(([flag, step]) => [flag, may(session, one, step)]);
  return Object.fromEntries(marks);
}

/** For the registers of a CASE: a form that is open beside them stays valid. */
export const prepareCaseStep = prepare;

/** Refuses unless the step is allowed; see `stepsOf`. The requests of the CASE move on with it. */
export function allowCaseStep(session: Session, one: Case, key: CaseStepKey, modTime?: string) {
  const { take } = allow(session, one, key, modTime);
  return {
    take(changes: Partial<Case>, ...details: string[]): void {
      take(changes, ...details);
      if (open.includes(one.workStatus)) one.workStatus = openStateOf(one);
      moveWithCase(session, one, steps[key].name);
    },
  };
}

/** An open CASE is in service as soon as somebody has arrived; a step may have taken that back. */
export function openStateOf(one: Case): number {
  return hasArrived(one) ? IN_SERVICE : TO_SIGN;
}
