import { OrderStatus, type WorkOrderDto } from '../../src/app/ops/frame/repair-record.ts';
import { klPost } from '../kl-router.ts';
import { refuse } from '../router.ts';
import { momentOf } from '../world/days.ts';
import { siteNamed, siteOf } from '../world/kl-banks.ts';
import { warningOf } from '../world/kl-repair-facts.ts';
import {
  allowRepairStep,
  prepareRepairStep,
  requirePresent,
  type RepairStepKey,
} from '../world/kl-repair-steps.ts';
import { orderStatuses, repairs, type Repair, type RepairOrder } from '../world/kl-repairs.ts';
import { orderDto, repairDto } from '../world/kl-rows.ts';
import { readOrder, readRepair } from '../world/kl-search.ts';
import { engineers, stations } from '../world/kl-staff.ts';
import { newStamp } from '../world/kl-steps.ts';
import { markup } from '../world/work-operations.ts';

interface OrderId {
  workOrderId: string;
}

/** What the screen of a step gets. Request and order have a stamp each: one of them comes back. */
function formOf(repair: Repair, order: RepairOrder) {
  const { modTime } = repair;
  return { workOrderDto: orderDto(repair, order), repairDto: repairDto(repair), modTime };
}

/** An order for one who isn't chosen yet. */
function newOrder(sender: string, taskNote: string): RepairOrder {
  return {
    workOrderId: '',
    modTime: newStamp(),
    workStatus: OrderStatus.SENT,
    taskNote,
    executor: '',
    otherExecutor: '',
    isOtherExecutor: 'N',
    isBankPreLongTime: 'N',
    reserveDateTime: '',
    reNewPreNote: '',
    sender,
    sendTime: momentOf(Date.now()),
    acceptTime: '',
  };
}

klPost<{ repairId: string }>('workorder/addWorkOrder', ({ session, body }) => {
  const repair = readRepair(session, body.repairId);
  prepareRepairStep(session, repair, 'add');
  return formOf(repair, newOrder(session.user.userId, repair.content ?? ''));
});

klPost<WorkOrderDto & { faultRepairId: string }>(
  'workorder/addWorkOrderSubmit',
  ({ session, body }) => {
    const repair = readRepair(session, body.faultRepairId);
    const step = allowRepairStep(session, repair, 'add', body.modTime);
    const { bankCode, depotId } = repair;
    const { branchName = '', taskNote = '', executor = '', reserveDateTime = '' } = body;
    const { isOtherExecutor, isBankPreLongTime } = body;
    if (!bankCode) refuse('报修客户为空，请先转处理！');
    if (!branchName) refuse('请选择网点！');
    requireText(taskNote, 1000, '任务描述');
    if (reserveDateTime) requireTime(reserveDateTime);

    const isOther = isOtherExecutor === 'Y';
    const station = stations.find(({ branchId }) => branchId === depotId);
    const engineer = engineers.find(({ userId }) => userId === executor);
    if (!engineer || !(isOther || station?.engineers.includes(executor))) refuse('请选择工程师！');

    // The request keeps its site when another station takes over: a search by name would add a new one.
    const present = branchName === repair.branchName ? siteOf(repair.branchId) : undefined;
    const site = present ?? siteNamed(bankCode, depotId, branchName);
    const order: RepairOrder = {
      ...newOrder(session.user.userId, taskNote),
      workOrderId: `${61_000 + repairs.flatMap(({ orders }) => orders).length}`,
      executor,
      otherExecutor: isOther ? executor : '',
      isOtherExecutor: isOther ? 'Y' : 'N',
      isBankPreLongTime,
      reserveDateTime,
    };
    const { branchId } = site;
    const changes = { branchId, branchName, orders: [...repair.orders, order] };
    step.take(changes, {}, `工程师：${engineer.userName}`, taskNote);
  },
);

/** What a step leaves in the work order, and what its history tells of it. */
type Change = Partial<Pick<RepairOrder, 'refuseNote' | 'reNewPreNote' | 'reserveDateTime'>>;

interface OrderStep {
  key: RepairStepKey;
  change: (body: Partial<WorkOrderDto & { refuseNote: string }>) => Change;
}

const orderSteps: Record<string, OrderStep> = {
  refuseWorkOrder: {
    key: 'refuse',
    change: ({ refuseNote }) => ({ refuseNote: requireText(refuseNote, 100, '不接受理由') }),
  },
  activeEndWorkOrder: {
    key: 'cancel',
    change: ({ refuseNote }) => ({ refuseNote: requireText(refuseNote, Infinity, '取消派工理由') }),
  },
  returnManager: {
    key: 'returnManager',
    change: ({ refuseNote }) => ({ refuseNote: requireText(refuseNote, 100, '退回理由') }),
  },
  preBook: {
    key: 'book',
    change: ({ reserveDateTime, refuseNote = '' }) => ({
      reserveDateTime: requireTime(reserveDateTime),
      refuseNote: refuseNote && requireText(refuseNote, 200, '预约说明'),
    }),
  },
  renewPreBook: {
    key: 'rebook',
    change: ({ reserveDateTime, reNewPreNote }) => ({
      reserveDateTime: requireTime(reserveDateTime),
      reNewPreNote: requireText(reNewPreNote, 200, '重新预约原因'),
    }),
  },
};

for (const [endpoint, { key, change }] of Object.entries(orderSteps)) {
  klPost<OrderId>(`workorder/${endpoint}`, ({ session, body }) => {
    const { repair, order } = readOrder(session, body.workOrderId);
    requirePresent(repair, order);
    prepareRepairStep(session, repair, key);
    return formOf(repair, order);
  });

  klPost<WorkOrderDto & { refuseNote: string }>(
    `workorder/${endpoint}Submit`,
    ({ session, body }) => {
      const { repair, order } = readOrder(session, body.workOrderId);
      requirePresent(repair, order);
      const step = allowRepairStep(session, repair, key, body.modTime);
      const changes = change(body);
      const { isBankPreLongTime = order.isBankPreLongTime } = body;
      const { reserveDateTime, refuseNote = '', reNewPreNote = '' } = changes;
      const booked = reserveDateTime ? `预约 ${reserveDateTime} 到场` : '';
      step.take({}, { ...changes, isBankPreLongTime }, booked, refuseNote, reNewPreNote);
    },
  );
}

/** An order that was accepted already can still be read here. */
klPost<OrderId>('workorder/acceptWorkOrder', ({ session, body }) => {
  const { repair, order } = readOrder(session, body.workOrderId);
  return formOf(repair, order);
});

klPost<OrderId>('workorder/findWorkOrderDetail', ({ session, body }) => {
  const { repair, order } = readOrder(session, body.workOrderId);
  const { taskNote = '', reNewPreNote = '' } = order;
  return {
    workOrderDto: {
      ...orderDto(repair, order),
      taskNote: markup([taskNote]),
      reNewPreNote: markup([reNewPreNote]),
    },
    repairDto: repairDto(repair),
    workStatusMap: orderStatuses,
    repairTraceDtoList: repair.traces,
    pmEarlyWarningMap: warningOf(repair),
    viewCaseFlag: repair.caseId ? 'Y' : 'N',
  };
});

function requireText(text = '', max: number, name: string): string {
  if (!text) refuse(`请填写${name}！`);
  if (text.length > max) refuse(`${name}不能超过${max}个字符！`);
  return text;
}

function requireTime(time = ''): string {
  return /^\d{4}-\d\d-\d\d \d\d:\d\d$/.test(time) ? time : refuse('请选择预约时间！');
}
