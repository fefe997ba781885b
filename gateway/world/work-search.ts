import { AuditResult, WorkStatus } from '../../src/app/core/orders/work-order.ts';
import { WendroRight } from '../../src/app/core/session/right-codes.ts';
import type { WorkQuery } from '../../src/app/work/work-record.ts';
import type { Session } from '../session.ts';
import { dayOf } from './days.ts';
import { contains, isIn, matching, type Test } from './matching.ts';
import { works, type Work } from './works.ts';

/** All orders of the caller's corporation, or only those whose next step is his own. */
export type Scope = 'corp' | 'user';

/** Every list and every number of orders rests on this; the newest stand first. */
export function findWorks(session: Session, scope: Scope, query: WorkQuery): Work[] {
  const isWanted = matching(tests, query, session);
  return works
    .filter(
      (work) =>
        isOf(session.corpId, work) &&
        (scope === 'corp' || isNextFor(session, work)) &&
        isWanted(work),
    )
    .sort((one, other) => other.createTime - one.createTime);
}

/** What each field of a query asks of an order. */
const tests: Record<keyof WorkQuery, Test<Work>> = {
  workStatuses: (work, value) => isIn(value, work.workStatus),
  workTypes: (work, value) => isIn(value, work.workType),
  serviceModes: (work, value) => isIn(value, work.serviceMode),
  sources: (work, value) => isIn(value, work.source),
  staffs: (work, value) => engineersOf(work).some((userId) => isIn(value, userId)),
  serviceBranches: (work, value) => isIn(value, work.serviceBranch),
  workCode: (work, value) => contains(work.workCode, value),
  checkWorkCode: (work, value) => contains(work.checkWorkCode, value),
  mobileFilter: (work, value) =>
    [work.workCode, work.checkWorkCode, work.contactName, work.contactPhone].some((text) =>
      contains(text, value),
    ),
  demanderCorp: (work, value) => value === '0' || work.demanderCorp === value,
  deviceId: (work, value) => work.deviceId === value,
  smallClassId: (work, value) => work.smallClass === value,
  provinceCode: (work, value) => !!work.district?.startsWith(value),
  startDate: (work, value) => dayOf(work.createTime) >= value,
  endDate: (work, value) => dayOf(work.createTime) <= value,
  queryScope: (work, value) => {
    const today = dayOf(Date.now());
    const finished = dayOf(work.endTime ?? 0);
    if (value === '1') return dayOf(work.createTime) === today;
    return value === '2' ? finished === today : finished.slice(0, 7) === today.slice(0, 7);
  },
  isAttention: (work, _, { user }) => work.followers.includes(user.userId),
  isSupport: ({ workSupportList = [] }) =>
    workSupportList.some(({ supportType }) => supportType === 'Y'),
  // The next three fields find the orders in which the engineer still has to add or mend something.
  isWorkFee: (work, _, session) => byEngineer(work, session) && work.workFeeStatus === 1,
  isCheckPass: (work, _, session) =>
    byEngineer(work, session) &&
    ((isMendable(work) && work.finishCheckStatus === 3) || work.feeCheckStatus === 3),
  filesStatus: (work, _, session) =>
    byEngineer(work, session) &&
    isMendable(work) &&
    work.finishCheckStatus !== 2 &&
    (work.filesStatus === 2 || work.signatureStatus === AuditResult.SUPPLEMENT),
  signatureStatus: () => true,
  forAssignees: () => true,
};

/** Whether the engineer can still change what he has reported of a visit. */
function isMendable({ workStatus, serviceMode }: Work): boolean {
  return workStatus === WorkStatus.CLOSED && serviceMode === 1;
}

function engineersOf({ engineer, assignEngineerList = [] }: Work): string[] {
  return engineer ? [engineer] : assignEngineerList.map(({ userId }) => userId);
}

/** An order is seen by its demander and by its service company. */
function isOf(corpId: string, { demanderCorp, serviceCorp }: Work): boolean {
  return corpId !== '' && [demanderCorp, serviceCorp].includes(corpId);
}

type Part = (work: Work, session: Session) => boolean;

const byDemander: Part = (work, { corpId }) => work.demanderCorp === corpId;
const byServiceCorp: Part = (work, { corpId }) => work.serviceCorp === corpId;
const byEngineer: Part = (work, { user }) => engineersOf(work).includes(user.userId);
const byHelper: Part = ({ togetherEngineerList = [] }, { user }) =>
  togetherEngineerList.some(({ engineerId }) => engineerId === user.userId);
const byCreator: Part = (work, { user }) => work.creator === user.userId;

const holding =
  (right: string, part: Part): Part =>
  (work, session) =>
    session.rights.includes(right) && part(work, session);

const helping = holding(WendroRight.WORK_SIGN, byHelper);
const mending = holding(WendroRight.WORK_LOCAL_FINISH, (work, session) =>
  [tests.isWorkFee, tests.isCheckPass, tests.filesStatus].some((test) => test(work, '', session)),
);

/** Who has to act next, by the state of the order. */
const next: Record<number, Part[] | undefined> = {
  [WorkStatus.TO_DISPATCH]: [holding(WendroRight.WORK_DISPATCH, byDemander)],
  [WorkStatus.TO_HANDLE]: [holding(WendroRight.WORK_HANDLE, byServiceCorp)],
  [WorkStatus.TO_ASSIGN]: [holding(WendroRight.WORK_ASSIGN, byServiceCorp)],
  [WorkStatus.TO_CLAIM]: [holding(WendroRight.WORK_CLAIM, byEngineer)],
  [WorkStatus.TO_SIGN]: [holding(WendroRight.WORK_SIGN, byEngineer), helping],
  [WorkStatus.TO_SERVICE]: [holding(WendroRight.WORK_REMOTE_FINISH, byEngineer)],
  [WorkStatus.IN_SERVICE]: [holding(WendroRight.WORK_LOCAL_FINISH, byEngineer), helping],
  [WorkStatus.TO_EVALUATE]: [byCreator, mending],
  [WorkStatus.CLOSED]: [mending],
};

function isNextFor(session: Session, work: Work): boolean {
  return !!next[work.workStatus]?.some((part) => part(work, session));
}
