import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import { WendroRight } from '../../src/app/core/session/right-codes.ts';
import type { CaseQuery } from '../../src/app/ops/frame/case-record.ts';
import type { RepairQuery } from '../../src/app/ops/frame/repair-record.ts';
import { refuse } from '../router.ts';
import type { Session } from '../session.ts';
import { dayOf } from './days.ts';
import { cases, type Case } from './kl-cases.ts';
import { machines, type Machine } from './kl-machines.ts';
import { repairs, type Repair } from './kl-repairs.ts';
import { caseStatusOf, presentOrder } from './kl-rows.ts';
import { stations } from './kl-staff.ts';
import type { Stepped } from './kl-steps.ts';
import { contains, isIn, matching, type Test } from './matching.ts';
import { userName } from './work-rows.ts';

/** Every list and every number of repair requests rests on this; the newest stand first. */
export function findRepairs(session: Session, query: Partial<RepairQuery>): Repair[] {
  return visible(repairs, session)
    .filter(matching(repairTests, query, session))
    .sort((one, other) => other.reportTime.localeCompare(one.reportTime));
}

/** Every list and every number of CASEs rests on this; the newest stand first. */
export function findCases(session: Session, query: Partial<CaseQuery>): Case[] {
  return visible(cases, session)
    .filter(matching(caseTests, query, session))
    .sort((one, other) => other.sysCreateTime.localeCompare(one.sysCreateTime));
}

/** One request of the user's corporation, by its number. */
export function readRepair(session: Session, repairId?: string): Repair {
  const found = visible(repairs, session).find(({ id }) => id === repairId);
  return found ?? refuse('报修单不存在，或您无权查看！');
}

/** The request that a work order belongs to, and the order. */
export function readOrder(session: Session, orderId?: string) {
  const isIt = ({ workOrderId }: { workOrderId: string }) => workOrderId === orderId;
  const repair = visible(repairs, session).find(({ orders }) => orders.some(isIt));
  const order = repair?.orders.find(isIt);
  return repair && order ? { repair, order } : refuse('派工单不存在，或您无权查看！');
}

export function readCase(session: Session, code?: string): Case {
  const found = visible(cases, session).find(({ workCode }) => workCode === code);
  return found ?? refuse('CASE不存在，或您无权查看！');
}

/** What names a machine. */
export interface MachineKey {
  serial: string;
  deviceModel: string;
}

export function readMachine({ serial, deviceModel }: Partial<MachineKey>): Machine {
  const found = machines.find((one) => one.serial === serial && one.deviceModel === deviceModel);
  return found ?? refuse('设备不存在！');
}

function visible<Row extends Stepped>(rows: Row[], { corpId, rights }: Session): Row[] {
  if (!rights.includes(WendroRight.IS_KL_INTEGRATING)) return [];
  return rows.filter((row) => row.corpId === corpId);
}

const repairTests: Record<keyof RepairQuery, Test<Repair>> = {
  workStatuses: ({ workStatus }, value) => isIn(value, workStatus),
  queryScope: ({ reportTime }, value) => value !== '1' || isToday(reportTime),
  serviceId: ({ serviceId }, value) => isIn(value, serviceId),
  forAssignees: () => true,
  ifUserKey: (repair, value, session) => value !== 'Y' || isNextFor(session, repair),
  exceptRelateCase: ({ caseId }, value) => value !== 'Y' || !caseId,
  quickQueryFilter: ({ id, appNo = '' }, value) => contains(`${id} ${appNo}`, value),
  reportTimeFrom: ({ reportTime }, value) => reportTime.slice(0, 10) >= value.slice(0, 10),
  reportTimeTo: ({ reportTime }, value) => reportTime.slice(0, 10) <= value.slice(0, 10),
  dispatchWorkStatus: ({ orders }, value) => isIn(value, orders.at(-1)?.workStatus),
  bankCode: ({ bankCode }, value) => bankCode.startsWith(value),
  terminalNO: ({ num }, value) => contains(num, value),
  deviceCode: ({ deviceCode }, value) => contains(deviceCode, value),
  appType: ({ appType }, value) => isIn(value, appType),
  appNo: ({ appNo = '' }, value) => contains(appNo, value),
  repairId: ({ id }, value) => contains(id, value),
};

const caseTests: Record<keyof CaseQuery, Test<Case>> = {
  workStatuses: ({ workStatus }, value) => isIn(value, workStatus),
  queryScope: ({ sysCreateTime }, value) => value !== '1' || isToday(sysCreateTime),
  customId: ({ customId }, value) => customId.startsWith(value),
  ifUserKey: ({ engineers }, value, { user }) => value !== 'Y' || isIn(engineers, user.userId),
  workCode: ({ workCode }, value) => contains(workCode, value),
  serviceBranch: ({ serviceBranch }, value) => serviceBranch === value,
  // No station has others below it.
  isQueryLower: () => true,
  workStatus: (one, value) => caseStatusOf(one) === value,
  isSetMonitor: ({ monitored }, value) => monitored === (value === 'Y'),
  createDateStart: ({ sysCreateTime }, value) => sysCreateTime.slice(0, 10) >= value,
  createDateEnd: ({ sysCreateTime }, value) => sysCreateTime.slice(0, 10) <= value,
  areaCode: ({ serviceBranch }, value) =>
    stations.some(({ branchId, areaCode }) => branchId === serviceBranch && areaCode === value),
  engineer: ({ engineers }, value) => contains(engineers.split(',').map(userName).join(), value),
  workType: ({ workTypeName }, value) => workTypeName === value,
  workSubType: ({ workSubType }, value) => `${workSubType}` === value,
  deviceModel: ({ modelId }, value) => modelId === value,
  serial: ({ serial }, value) => contains(serial, value),
  serviceRequest: ({ serviceRequest = '' }, value) => contains(serviceRequest, value),
};

/** Whether the next step of a request is the user's: its manager's, or its engineer's. */
function isNextFor({ user }: Session, repair: Repair): boolean {
  const { workStatus, manager } = repair;
  const next = workStatus === WorkStatus.TO_ASSIGN ? manager : presentOrder(repair)?.executor;
  return next === user.userId;
}

function isToday(moment: string): boolean {
  return moment.startsWith(dayOf(Date.now()));
}
