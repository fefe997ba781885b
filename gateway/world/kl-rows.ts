/*
 * Turns stored repair requests, work orders and CASEs into the objects that replies hold. Each
 * conversion takes out the fields that are internal or go out in another form, spreads the rest,
 * and adds names looked up by id or code. Nothing is written back, so names follow the present
 * state of the records. `presentOrder` also serves the repair steps, which use it to decide whose
 * order is open.
 */
import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import { CaseStatus, type AtmCase, type CaseTrace } from '../../src/app/ops/frame/case-record.ts';
import {
  OrderStatus,
  type RepairDto,
  type WorkOrderDto,
} from '../../src/app/ops/frame/repair-record.ts';
import { bankOf, cityOf, siteOf } from './kl-banks.ts';
import { subTypesOf, traffics } from './kl-case-types.ts';
import type { Case } from './kl-cases.ts';
import { modelOf } from './kl-machines.ts';
import { replacesOf } from './kl-part-replaces.ts';
import { appTypes, type Repair, type RepairOrder } from './kl-repairs.ts';
import { stations } from './kl-staff.ts';
import { users } from './users.ts';
import { statusName } from './work-codes.ts';
import { markup } from './work-operations.ts';
import { userName } from './work-rows.ts';

/**
 * An unknown or absent id gives an empty string, so callers need no check of their own.
 */
function stationName(id?: string): string {
  return stations.find(({ branchId }) => branchId === id)?.branchName ?? '';
}

function phoneOf(id?: string): string {
  return users.find(({ userId }) => userId === id)?.mobile ?? '';
}

/** The module's own codes for where a request stands. */
const appStatuses: Record<number, string | undefined> = {
  [WorkStatus.TO_ASSIGN]: '1',
  [WorkStatus.TO_CLAIM]: '2',
  [WorkStatus.TO_SIGN]: '3',
  [WorkStatus.IN_SERVICE]: '3',
  [WorkStatus.CLOSED]: '4',
  [WorkStatus.RETURNED]: '5',
  [WorkStatus.CANCELED]: '6',
};

/** The open work order of a request, if there is one. */
export function presentOrder({ orders }: Repair): RepairOrder | undefined {
  // Only the last order counts, as a new one is added only after the earlier ones have ended.
  const order = orders.at(-1);
  // Relies on the numeric order of `OrderStatus`: a state above `ACCEPTED` counts as ended. A
  // request without orders gives undefined too.
  return order && order.workStatus <= OrderStatus.ACCEPTED ? order : undefined;
}

/** A repair request as every reply holds it: in lists, views and the steps' forms. */
export function repairDto(repair: Repair): RepairDto {
  // What is named here stays out of the spread below. The status goes out only as the module's own
  // code and name, and the orders only as the present one.
  const { corpId: _corp, workStatus, modTime: _stamp, traces: _traces, orders, ...stored } = repair;
  // Without a site, as for a request that names no branch, the contacts stay undefined and the
  // city is taken from the station.
  const site = siteOf(repair.branchId);
  const order = presentOrder(repair);
  // Taken from the last order even if it has ended, so a closed request still names its engineer
  // although `workOrderDto` is then undefined.
  const engineer = orders.at(-1)?.executor;
  const model = modelOf(repair.deviceType);
  const appTypeName = appTypes[repair.appType] ?? '';
  // Only closed requests count as done here; returned and withdrawn ones keep '10' and 已受理, and
  // differ only in `bxAppStatus`.
  const isDone = workStatus === WorkStatus.CLOSED;
  return {
    ...stored,
    appTypeName,
    appTypeAndStatusName: `${appTypeName}[已受理]`,
    appStatus2: isDone ? '30' : '10',
    appTypeAndStatus2Name: `${appTypeName}[${isDone ? '已完成' : '已受理'}]`,
    bxAppStatus: appStatuses[workStatus] ?? '',
    bxAppStatusName: statusName(workStatus),
    bankName: bankOf(repair.bankCode)?.bankName,
    branchTel: site?.branchTel,
    contactsName: site?.contactName,
    contactsPhone: site?.contactPhone,
    adminValue: `${cityOf(site?.serviceBranch ?? repair.depotId)}市`,
    depotName: stationName(repair.depotId),
    managerName: userName(repair.manager),
    managerPhone: phoneOf(repair.manager),
    engineerName: userName(engineer),
    engineerPhone: phoneOf(engineer),
    deviceTypeName: model?.modelName,
    seriesName: model && '现金循环机',
    contentAndAddDesc: markup([repair.content ?? '']),
    workOrderDto: order && orderDto(repair, order),
  };
}

/** One of the work orders of a request. */
export function orderDto(repair: Repair, order: RepairOrder): WorkOrderDto {
  // The sender goes out as a name only and the refusal note not at all. `modTime` stays in, as
  // screens send it back as the order's stamp.
  const { sender, refuseNote: _note, ...stored } = order;
  return {
    ...stored,
    bankCode: repair.bankCode,
    bankName: bankOf(repair.bankCode)?.bankName,
    bureauCode: repair.depotId,
    bureauName: stationName(repair.depotId),
    branchName: repair.branchName,
    executorName: userName(order.executor),
    otherExecutorName: userName(order.otherExecutor),
    senderName: userName(sender),
  };
}

/** A CASE as every reply holds it, whatever further names its fields have there. */
export function caseDto(one: Case): AtmCase {
  // Fields are dropped in three passes; a new internal field of `Case` must be added to one of
  // them, or the spread puts it in each reply.
  const { corpId: _corp, workStatus: _status, traces: _traces, ...shown } = one;
  const { faces: _faces, escort: _escort, ...recorded } = shown;
  const { monitored, photosMissing: _photos, creator, ...stored } = recorded;
  const { workTypeName, workSubType } = one;
  // Undefined if the type has no such subtype; the plain type name is then shown without brackets.
  const subType = subTypesOf(workTypeName)[`${workSubType}`];
  const model = modelOf(one.modelId);
  return {
    ...stored,
    workTypeAllName: subType ? `${workTypeName}(${subType})` : workTypeName,
    workStatusName: caseStatusOf(one),
    monitorStatusName: monitored ? '监控中' : '未监控',
    customName: bankOf(one.customId)?.bankName,
    serviceBranchName: stationName(one.serviceBranch),
    deviceBranchName: siteOf(one.deviceBranch)?.branchName,
    brandName: model?.brandName,
    modelName: model?.modelName,
    serials: one.serial,
    serialNoWarranty: one.serial,
    trafficName: traffics[one.traffic ?? ''],
    engineerNames: one.engineers.split(',').map(userName).join(),
    creatorName: userName(creator),
    hasCasePartReplace: `${replacesOf(one).length > 0}`,
  };
}

/** The history of a CASE, whose fields have names of their own. */
export function caseTraces({ traces }: Case): CaseTrace[] {
  return traces.map(({ type, content, operateTime, operatorName }) => ({
    tracetype: type,
    tracedesc: content,
    tracedatetime: operateTime,
    oppeoplename: operatorName,
  }));
}

export function caseStatusOf({ workStatus }: Case): string {
  // Must come before the comparison, which would otherwise report a cancelled CASE as closed or
  // open by its number alone.
  if (workStatus === WorkStatus.CANCELED) return CaseStatus.CANCELED;
  return workStatus >= WorkStatus.TO_EVALUATE ? CaseStatus.CLOSED : CaseStatus.OPEN;
}
