import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import { WendroRight } from '../../src/app/core/session/right-codes.ts';
import { OrderStatus, type RepairFlags } from '../../src/app/ops/frame/repair-record.ts';
import { refuse, type Session } from '../router.ts';
import type { Case } from './kl-cases.ts';
import { repairs, type Repair, type RepairOrder } from './kl-repairs.ts';
import { presentOrder } from './kl-rows.ts';
import { newStamp, own, stepsOf, trace, type Check, type Step } from './kl-steps.ts';
import { statusName } from './work-codes.ts';

const manager: Check<Repair> = (repair, { user }) =>
  repair.manager !== user.userId && '只有该报修单的服务主管才能进行此操作！';
const engineer: Check<Repair> = (repair, { user }) =>
  presentOrder(repair)?.executor !== user.userId && '只有该派工单的工程师才能进行此操作！';
const booked: Check<Repair> = (repair) =>
  !presentOrder(repair)?.reserveDateTime && '还没有预约，不能重新预约！';
const unbooked: Check<Repair> = (repair) =>
  !!presentOrder(repair)?.reserveDateTime && '已经预约过，请重新预约！';
const unrelated: Check<Repair> = ({ caseId }) => !!caseId && `已关联CASE ${caseId}！`;

/** The stamp of the present work order, for the screens that get it there. */
const orders = (repair: Repair) => presentOrder(repair)?.modTime;

interface RepairStep extends Step<Repair> {
  /** What becomes of the present work order; left out: its state stays. */
  order?: number;
}

/** By the app's names; what is "remote" there is another step for the manager than for the engineer. */
export type RepairStepKey =
  | 'turn'
  | 'remoteByManager'
  | 'return'
  | 'add'
  | 'cancel'
  | 'accept'
  | 'refuse'
  | 'book'
  | 'rebook'
  | 'remoteByEngineer'
  | 'returnManager'
  | 'addCase'
  | 'associate';

const { TO_ASSIGN, TO_CLAIM, TO_SIGN, IN_SERVICE, CLOSED, RETURNED } = WorkStatus;
const { ACCEPTED, DONE, REFUSED, CANCELED, RETURNED: GIVEN_BACK } = OrderStatus;
const accepted = [TO_SIGN, IN_SERVICE];
const assigning = [WendroRight.WORK_ASSIGN];
const claiming = [WendroRight.WORK_CLAIM];

/** Whatever users can do to a repair request and to its present work order. */
const steps: Record<RepairStepKey, RepairStep> = {
  turn: {
    name: '转处理',
    from: [TO_ASSIGN],
    rights: assigning,
    checks: [manager],
    stamp: own,
  },
  remoteByManager: {
    name: '电话处理',
    from: [TO_ASSIGN],
    to: CLOSED,
    rights: assigning,
    checks: [manager],
    stamp: own,
  },
  return: {
    name: '退单',
    from: [TO_ASSIGN],
    to: RETURNED,
    rights: assigning,
    checks: [manager],
    stamp: own,
  },
  add: {
    name: '派工',
    from: [TO_ASSIGN],
    to: TO_CLAIM,
    rights: assigning,
    checks: [manager],
    stamp: own,
  },
  cancel: {
    name: '取消派工',
    from: [TO_CLAIM, ...accepted],
    to: TO_ASSIGN,
    order: CANCELED,
    rights: assigning,
    checks: [manager, unrelated],
    stamp: orders,
  },
  accept: {
    name: '接受派工',
    from: [TO_CLAIM],
    to: TO_SIGN,
    order: ACCEPTED,
    rights: claiming,
    checks: [engineer],
  },
  refuse: {
    name: '不接受派工',
    from: [TO_CLAIM],
    to: TO_ASSIGN,
    order: REFUSED,
    rights: claiming,
    checks: [engineer],
    stamp: own,
  },
  book: {
    name: '预约',
    from: accepted,
    rights: claiming,
    checks: [engineer, unbooked],
    stamp: orders,
  },
  rebook: {
    name: '重新预约',
    from: accepted,
    rights: claiming,
    checks: [engineer, booked],
    stamp: orders,
  },
  remoteByEngineer: {
    name: '电话处理',
    from: accepted,
    to: CLOSED,
    order: DONE,
    rights: claiming,
    checks: [engineer, unrelated],
    stamp: own,
  },
  returnManager: {
    name: '退回主管',
    from: accepted,
    to: TO_ASSIGN,
    order: GIVEN_BACK,
    rights: claiming,
    checks: [engineer, unrelated],
    stamp: orders,
  },
  addCase: {
    name: '添加CASE',
    from: accepted,
    rights: claiming,
    checks: [engineer, unrelated],
  },
  associate: {
    name: '关联CASE',
    from: accepted,
    rights: claiming,
    checks: [engineer, unrelated],
    stamp: own,
  },
};

const { may, prepare, allow } = stepsOf(
  '报修单',
  ({ workStatus }) => statusName(workStatus),
  steps,
);

export const mayStepRepair = may;

/** By them the app offers its buttons; who may accept an order may also refuse it. */
const flags: Record<keyof RepairFlags, RepairStepKey> = {
  turnHandleFlag: 'turn',
  addWorkOrderFlag: 'add',
  managerPhoneFlag: 'remoteByManager',
  returnFlag: 'return',
  acceptFlag: 'accept',
  preTimeFlag: 'book',
  rePreTimeFlag: 'rebook',
  engineerPhoneFlag: 'remoteByEngineer',
  canReturnManagerFlag: 'returnManager',
  addCaseFlag: 'addCase',
  associateCaseFlag: 'associate',
  endWorkOrderFlag: 'cancel',
};

export function repairFlags(session: Session, repair: Repair): RepairFlags {
  const marks = Object.entries(flags).map(([flag, step]) => [
    flag,
    may(session, repair, step) ? 'Y' : 'N',
  ]);
  return Object.fromEntries(marks) as RepairFlags;
}

/** For what the screen of a step gets; refuses unless the step is allowed. */
export const prepareRepairStep = prepare;

/** Refuses unless the step is allowed; see `stepsOf`. The work order moves on with its request. */
export function allowRepairStep(
  session: Session,
  repair: Repair,
  key: RepairStepKey,
  modTime?: string,
) {
  const { take } = allow(session, repair, key, modTime);
  return {
    take(changes: Partial<Repair>, orderChanges: Partial<RepairOrder>, ...details: string[]): void {
      const order = presentOrder(repair);
      take(changes, ...details);
      if (!order) return;
      const { order: workStatus = order.workStatus } = steps[key];
      Object.assign(order, orderChanges, { workStatus, modTime: newStamp() });
    },
  };
}

/** For the steps that name a work order: it must be the request's present one. */
export function requirePresent(repair: Repair, order: RepairOrder): void {
  if (presentOrder(repair) !== order) refuse('该派工单已结束！');
}

/** What a request tells of the engineer's arrival. */
function arrivalOf({ signTime = '', faces, escort }: Pick<Case, 'signTime' | 'faces' | 'escort'>) {
  return {
    displayArriveTime: signTime,
    faceidentFlagName: faces.length ? '已通过' : '未识别',
    signEscortName: escort ? '已签到' : '未签到',
  };
}

/** A bank's request is as far as its CASE; when that is given up, it waits for another one. */
export function moveWithCase({ user }: Session, one: Case, step: string): void {
  const { workCode, workStatus, startTime = '', endTime = '' } = one;
  const isGivenUp = workStatus === WorkStatus.CANCELED;
  const change = isGivenUp
    ? { workStatus: TO_SIGN, caseId: '', ...arrivalOf({ faces: [], escort: '' }) }
    : {
        workStatus,
        ...arrivalOf(one),
        displayBeginWorkTime: startTime,
        displayEndWorkTime: endTime,
      };
  for (const repair of repairs.filter(({ caseId }) => caseId === workCode)) {
    const before = repair.workStatus;
    Object.assign(repair, change);
    if (!isGivenUp && repair.workStatus === before) continue;
    repair.modTime = newStamp();
    repair.traces = [trace(step, user.userName, Date.now(), workCode), ...repair.traces];
    const order = presentOrder(repair);
    if (order && workStatus === CLOSED) order.workStatus = DONE;
  }
}
