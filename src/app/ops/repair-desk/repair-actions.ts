import {
  OrderStatus,
  type RepairDetail,
  type RepairDto,
  type WorkOrderDto,
} from '../frame/repair-record';

const { SENT, ACCEPTED } = OrderStatus;
const open: readonly number[] = [SENT, ACCEPTED];

export interface RepairAction {
  label: string;
  isOffered: (detail: RepairDetail) => boolean;
  /** Left out for what is done at once. */
  page?: string;
  query?: (repair: RepairDto) => Record<string, string | undefined>;
  /** Of the actions on offer, the one with the least number is the next step; those without one never are. */
  next?: number;
}

const ofRepair = ({ id: repairId, serviceId }: RepairDto) => ({ repairId, serviceId });
const ofOrder = ({ workOrderDto, serviceId }: RepairDto) => ({
  workOrderId: workOrderDto?.workOrderId,
  serviceId,
});

/** What can be done with a request, in the order in which it is offered. */
const actions: readonly RepairAction[] = [
  {
    label: '转处理',
    isOffered: ({ turnHandleFlag }) => turnHandleFlag === 'Y',
    page: 'turn-handle',
    query: ofRepair,
  },
  {
    label: '派工',
    isOffered: ({ addWorkOrderFlag }) => addWorkOrderFlag === 'Y',
    page: 'work-add',
    query: ofRepair,
    next: 4,
  },
  {
    label: '电话处理',
    isOffered: ({ managerPhoneFlag }) => managerPhoneFlag === 'Y',
    page: 'remote-handle',
    query: (repair) => ({ ...ofRepair(repair), remoteFlag: '1' }),
    next: 6,
  },
  {
    label: '退单',
    isOffered: ({ returnFlag }) => returnFlag === 'Y',
    page: 'return-handle',
    query: ofRepair,
  },
  { label: '接受', isOffered: ({ acceptFlag }) => acceptFlag === 'Y', next: 1 },
  {
    label: '不接受',
    isOffered: ({ acceptFlag }) => acceptFlag === 'Y',
    page: 'work-refuse',
    query: ofOrder,
  },
  {
    label: '预约',
    isOffered: (detail) =>
      detail.preTimeFlag === 'Y' &&
      isAccepted(detail) &&
      presentOrder(detail)?.reserveDateTime === '',
    page: 'work-booking',
    query: ofOrder,
    next: 2,
  },
  {
    label: '重新预约',
    isOffered: (detail) =>
      detail.rePreTimeFlag === 'Y' &&
      isAccepted(detail) &&
      presentOrder(detail)?.reserveDateTime !== '',
    page: 'work-rebooking',
    query: ofOrder,
    next: 8,
  },
  {
    label: '电话处理',
    isOffered: (detail) => detail.engineerPhoneFlag === 'Y' && isAccepted(detail),
    page: 'remote-handle',
    query: (repair) => ({ ...ofRepair(repair), remoteFlag: '2' }),
    next: 7,
  },
  {
    label: '退回主管',
    isOffered: (detail) => detail.canReturnManagerFlag === 'Y' && isAccepted(detail),
    page: 'return-manager',
    query: ofOrder,
  },
  {
    label: '添加CASE',
    isOffered: ({ addCaseFlag }) => addCaseFlag === 'Y',
    page: 'case-add',
    query: ({ workOrderDto }) => ({ workOrderId: workOrderDto?.workOrderId }),
    next: 3,
  },
  {
    label: '关联CASE',
    isOffered: ({ associateCaseFlag, acceptFlag }) =>
      associateCaseFlag === 'Y' && acceptFlag !== 'Y',
    page: 'work-associate',
    query: ofRepair,
    next: 5,
  },
];

export function offeredActions(detail: RepairDetail): readonly RepairAction[] {
  return actions.filter(({ isOffered }) => isOffered(detail));
}

export function nextAction(offered: readonly RepairAction[]): RepairAction | undefined {
  return offered
    .filter(({ next }) => next)
    .sort((one, other) => Number(one.next) - Number(other.next))
    .at(0);
}

/** Whether the dispatch of a work order can be taken back. */
export function isCancelable(detail: RepairDetail, order: WorkOrderDto): boolean {
  return (
    detail.endWorkOrderFlag === 'Y' &&
    ['2', '3'].includes(`${detail.repairDto?.bxAppStatus}`) &&
    isOpen(order)
  );
}

/** Sent to the engineer or accepted by him, and not over yet. */
export function isOpen({ workStatus }: WorkOrderDto): boolean {
  return open.includes(Number(workStatus));
}

function presentOrder({ repairDto }: RepairDetail): WorkOrderDto | undefined {
  return repairDto?.workOrderDto;
}

function isAccepted(detail: RepairDetail): boolean {
  return Number(presentOrder(detail)?.workStatus) === ACCEPTED;
}
