/*
 * Seeds 150 repair requests with their work orders and histories, and defines the shapes in which
 * both are stored. A request's index picks its stage, station, channel, engineer, kind of work and
 * text, and the rest is derived from these so that the parts agree. Some stages are linked to an
 * existing CASE, which then supplies the site and the machine's numbers. Display names and phones
 * are kept out of the stored types, because they are looked up when a reply is built.
 */
import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import {
  OrderStatus,
  type RepairDto,
  type WorkOrderDto,
} from '../../src/app/ops/frame/repair-record.ts';
import { ServiceChannel } from '../../src/app/ops/frame/service-channel.ts';
import { records } from '../records.ts';
import { createdAt, dayOf, hour, momentOf, seededAt, timeOf } from './days.ts';
import { siteOf } from './kl-banks.ts';
import { cases, isOrvb, siteAt, stationAt } from './kl-cases.ts';
import { machinesAt, modelOf } from './kl-machines.ts';
import { makerCorp } from './kl-staff.ts';
import { newStamp, pastOf, type Stepped, type Trace } from './kl-steps.ts';
import { isIn } from './matching.ts';
import { markup } from './work-operations.ts';
import { userName } from './work-rows.ts';

/** The names that the app gets beside the ids and codes. */
export type RepairNames =
  | 'appTypeName'
  | 'appTypeAndStatusName'
  | 'appStatus2'
  | 'appTypeAndStatus2Name'
  | 'bxAppStatus'
  | 'bxAppStatusName'
  | 'bankName'
  | 'branchTel'
  | 'contactsName'
  | 'contactsPhone'
  | 'adminValue'
  | 'depotName'
  | 'managerName'
  | 'managerPhone'
  | 'engineerName'
  | 'engineerPhone'
  | 'deviceTypeName'
  | 'seriesName'
  | 'contentAndAddDesc'
  | 'workOrderDto';

/**
 * A repair request as the server keeps it. Its states: 30 waits for its manager, 40 dispatched,
 * 50 accepted, 70 the engineer has arrived, 90 done, 100 returned, 110 withdrawn.
 */
export interface Repair extends Stepped, Omit<RepairDto, RepairNames> {
  id: string;
  serviceId: string;
  appType: string;
  bankCode: string;
  branchId: string;
  branchName: string;
  /**
   * The `branchId` of the station in charge, not of the bank's site.
   */
  depotId: string;
  manager: string;
  /**
   * May hold several serials joined by commas, as the `serial` of a linked CASE can.
   */
  deviceCode: string;
  num: string;
  reportTime: string;
  /** One after the other; only the last can still be open. */
  orders: RepairOrder[];
}

/**
 * Left out of the stored order because `orderDto` adds them to each reply, from the request or by
 * lookup.
 */
type OrderNames =
  | 'bankCode'
  | 'bankName'
  | 'bureauCode'
  | 'bureauName'
  | 'branchName'
  | 'senderName'
  | 'executorName'
  | 'otherExecutorName';

/** An engineer's order to deal with a request. */
export interface RepairOrder extends Omit<WorkOrderDto, OrderNames> {
  workOrderId: string;
  /** An `OrderStatus`. */
  workStatus: number;
  /**
   * Separate from the request's own stamp: the steps that cancel, book, rebook or give back an
   * order name this one as theirs.
   */
  modTime: string;
  /**
   * A user's id; the engineer's steps are refused unless it is that of the session's user.
   */
  executor: string;
  /** A user's id. */
  sender: string;
  sendTime: string;
  /**
   * Empty until an appointment is made: booking requires it to be empty, rebooking requires it to
   * be filled.
   */
  reserveDateTime: string;
  /** Why it was refused, cancelled or given back. */
  refuseNote?: string;
}

/** What the app shows for them. */
export const orderStatuses: Readonly<Record<number, string>> = {
  [OrderStatus.SENT]: '待接单',
  [OrderStatus.ACCEPTED]: '已接受',
  [OrderStatus.DONE]: '已完成',
  [OrderStatus.REFUSED]: '不接受',
  [OrderStatus.CANCELED]: '已取消',
  [OrderStatus.RETURNED]: '退回主管',
};

/** What kind of work a bank asks for. */
export const appTypes: Readonly<Record<string, string | undefined>> = {
  1: '故障维修',
  2: '设备巡检',
  3: '安装',
  4: '设备移机',
};

const { TO_ASSIGN, TO_CLAIM, TO_SIGN, IN_SERVICE, CLOSED, RETURNED, CANCELED } = WorkStatus;

/** How far the seeded ones have come. */
const stages: readonly { workStatus: number; booked?: true; cased?: true; tried?: true }[] = [
  { workStatus: TO_ASSIGN },
  { workStatus: TO_CLAIM },
  { workStatus: TO_SIGN },
  { workStatus: CLOSED },
  { workStatus: TO_SIGN, booked: true },
  { workStatus: IN_SERVICE, booked: true, cased: true },
  { workStatus: RETURNED },
  { workStatus: TO_ASSIGN, tried: true },
  { workStatus: TO_SIGN, booked: true, cased: true },
  { workStatus: CANCELED },
  { workStatus: TO_CLAIM },
];

/**
 * Used for index 55 only. As 55 % 11 is 0, that request is in the first stage and still waits for
 * its manager. Its reporter and phone still come from the site.
 */
const nobody = { bankCode: '', branchId: '', branchName: '' };

/**
 * The first, second and fourth contain words that `faultOf` searches for, so rewording them can
 * lose the modules and photos found for a request.
 */
const faults = [
  '取款时卡钞，机器报 2510，请尽快派人处理',
  '读卡器吞卡，客户在现场等候',
  '屏幕花屏，无法操作',
  '存款模块无法识别纸币，清洁后仍然报错',
];

/** What else a bank asks for, by the kinds of work, and how it is settled from afar. */
const tasks: Readonly<Record<string, [content: string, settled: string] | undefined>> = {
  2: ['请做季度巡检', '远程检查运行日志，各模块正常'],
  3: ['新机已到网点，请安排安装', '电话指导网点完成安装'],
  4: ['网点装修，请协助移机', '电话指导网点完成移机'],
};

/** Each stage is found at both stations whose people are told at the start, in both channels. */
export const repairs = records<Repair>(() =>
  Array.from({ length: 150 }, (_, index) => seed(index)),
);

/**
 * Settles the stage and the linked CASE first, since status, site and times depend on them. The
 * history comes last because it reads the finished request and order.
 */
function seed(index: number): Repair {
  const reported = createdAt(index);
  // Gives a moment after the report, as a share of the time since then, capped at six hours.
  // Reported two hours before `seededAt`, a share of 0.5 is one hour later; reported ten hours
  // before, it is three. Shares up to 1 therefore never pass `seededAt`.
  const later = (share: number) => reported + share * Math.min(seededAt - reported, 6 * hour);
  // The older ones are done.
  const stage = stages[index < 66 ? index % 11 : 3];
  const station = stationAt(index);
  const { manager, branchId: depotId } = station;
  // Parity decides the channel while the stage repeats every 11 indexes. As 11 is odd, a stage
  // meets both channels: the first one falls on index 0 and on index 11.
  const serviceId = index % 2 ? ServiceChannel.ONLINE_REPAIR : ServiceChannel.ORVB;
  // Indexes 4, 9, 14 and so on go to the station's second engineer, the others to the first.
  const executor = station.engineers[index % 5 === 4 ? 1 : 0];
  // The oldest: it was there before the request.
  const related = cases
    .filter(
      (one) =>
        stage.cased &&
        one.workStatus === stage.workStatus &&
        one.serviceBranch === depotId &&
        isIn(one.engineers, executor) &&
        isOrvb(one.customId) === (serviceId === ServiceChannel.ORVB),
    )
    .at(-1);
  // Nobody has arrived without one.
  const workStatus = stage.workStatus === IN_SERVICE && !related ? TO_SIGN : stage.workStatus;

  // The CASE's own site comes first, so that a linked request and its CASE name the same place.
  const site = siteOf(related?.deviceBranch) ?? siteAt(station, index, !(index % 2));
  // The site must have at least one machine, as its fields are read below without a check.
  const [machine] = machinesAt(site.branchId);
  // Somebody has reported one without saying for whom.
  const { bankCode, branchId, branchName } = index === 55 ? nobody : site;
  // The number counts down over the whole list and doesn't restart each day, which keeps ids
  // unique: index 0 ends in 0150, index 149 in 0001.
  const id = `BX${dayOf(reported).slice(2).replaceAll('-', '')}${`${150 - index}`.padStart(4, '0')}`;
  // Relies on the numeric order of the states: returned (100) and withdrawn (110) lie above done
  // (90), so the upper bound keeps them out.
  const dispatched = workStatus >= TO_CLAIM && workStatus <= CLOSED;
  const accepted = workStatus >= TO_SIGN && workStatus <= CLOSED;
  const arrived = workStatus === IN_SERVICE;
  const closed = workStatus === CLOSED;
  // Three in four are faults. The multiples of 4 run through all four kinds: index 4 gives 2,
  // index 8 gives 3, index 12 gives 4, index 16 gives 1 again.
  const appType = index % 4 ? '1' : `${1 + ((index / 4) % 4)}`;
  // Kind 1 has no entry in `tasks`, so it takes one of the fault texts and the general way of
  // settling them.
  const [content, settled] = tasks[appType] ?? [
    faults[index % faults.length],
    '电话指导客户重启并清洁传感器，\n设备恢复正常',
  ];

  const repair: Repair = {
    corpId: makerCorp,
    modTime: newStamp(),
    workStatus,
    id,
    serviceId,
    appNo: serviceId === ServiceChannel.ORVB ? `HC${id.slice(2)}` : '',
    appType,
    serTypeName: index % 3 ? '现场服务' : '',
    appStatus: '10',
    bankCode,
    branchId,
    branchName,
    depotId,
    manager,
    deviceType: machine.deviceModel,
    deviceCode: related?.serial ?? machine.serial,
    num: related?.deviceCode ?? machine.deviceCode ?? '无',
    bxdate: machine.warrantyStatus,
    faultTime: timeOf(reported - hour / 3),
    reportTime: momentOf(reported),
    displayRequirerTime: timeOf(reported + 4 * hour),
    displayArriveTime: arrived ? timeOf(later(0.6)) : '',
    displayBeginWorkTime: closed ? timeOf(later(0.6)) : '',
    displayEndWorkTime: closed ? timeOf(later(0.8)) : '',
    reportPeople: site.contactName,
    reportTel: site.contactPhone,
    lxTel: index % 4 ? '' : site.branchTel,
    content,
    dealNote: closed ? markup([settled]) : '',
    retReasonName: workStatus === RETURNED ? '非本公司设备' : '',
    autoCreateName: index % 2 ? '否' : '是',
    remoteFlagName: closed ? '是' : '否',
    supervisedName: index % 7 ? '否' : '是',
    facaddedName: '否',
    faceidentFlagName: arrived ? '已通过' : '未识别',
    signEscortName: arrived ? '已签到' : '未签到',
    caseId: related?.workCode ?? '',
    bxReceiveCreate:
      serviceId === ServiceChannel.ORVB
        ? {
            tranID: `${80000 + index}`,
            devID: machine.deviceCode,
            brandClass: modelOf(machine.deviceModel)?.brandName,
            modelClass: modelOf(machine.deviceModel)?.modelName,
            location: '营业厅大堂左侧',
          }
        : undefined,
    traces: [],
    orders: [],
  };

  // Built for each request, even one never dispatched, because `history` takes its engineer and
  // appointment from it; it is attached further down only where it belongs.
  const order: RepairOrder = {
    workOrderId: `${60000 + index}`,
    modTime: newStamp(),
    workStatus: closed ? OrderStatus.DONE : accepted ? OrderStatus.ACCEPTED : OrderStatus.SENT,
    executor,
    sender: manager,
    sendTime: momentOf(later(0.2)),
    acceptTime: accepted ? momentOf(later(0.3)) : '',
    taskNote: '请携带读卡器备件，<到场前>先电话联系网点',
    reserveDateTime: stage.booked ? timeOf(later(0.3) + 3 * hour) : '',
    reNewPreNote: '',
    isBankPreLongTime: 'N',
    isOtherExecutor: 'N',
  };
  const { tried = false } = stage;
  // The request is back with its manager, but the refused order stays on record.
  if (tried)
    Object.assign(order, { workStatus: OrderStatus.REFUSED, refuseNote: '正在处理其他工单' });
  if (tried || dispatched) repair.orders = [order];
  // `traces` was left empty above because `history` needs the request itself.
  repair.traces = history(repair, order, settled, tried, later);
  return repair;
}

/**
 * Lists the possible events from newest to oldest, each with its condition, name, person, share of
 * time and details. The shares must match those used in `seed`, such as 0.2 for sending and 0.3
 * for accepting, or the history contradicts the order's times.
 */
function history(
  { workStatus, manager, content = '', reportPeople = '', caseId }: Repair,
  { executor, reserveDateTime }: RepairOrder,
  settled: string,
  tried: boolean,
  later: (share: number) => number,
): Trace[] {
  const [office, engineer] = [manager, executor].map(userName);
  // A refused request has fallen back to the state before dispatch, so its status alone wouldn't
  // show that it had been sent.
  const sent = tried || (workStatus >= TO_CLAIM && workStatus <= CLOSED);
  const accepted = workStatus >= TO_SIGN && workStatus <= CLOSED;
  return pastOf(
    later,
    [workStatus === CANCELED, '撤单', reportPeople, 0.3, '重复报修'],
    [workStatus === RETURNED, '退单', office, 0.3, '非本公司设备'],
    [workStatus === CLOSED, '电话处理', engineer, 0.8, settled],
    [workStatus === IN_SERVICE, '到达现场', engineer, 0.6],
    [!!caseId, '关联CASE', engineer, 0.5, caseId],
    [!!reserveDateTime, '预约', engineer, 0.4, `预约 ${reserveDateTime} 到场`],
    [accepted, '接受派工', engineer, 0.3],
    [tried, '不接受派工', engineer, 0.3, '正在处理其他工单'],
    [sent, '派工', office, 0.2, `工程师：${engineer}`],
    [true, '报修', reportPeople, 0, content],
  );
}
