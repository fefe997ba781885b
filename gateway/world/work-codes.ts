import { WorkStatus } from '../../src/app/core/orders/work-order.ts';

// What the app shows for the codes of work orders.

const statusNames: Record<keyof typeof WorkStatus, string> = {
  TO_DISPATCH: '待提单',
  TO_HANDLE: '待分配',
  TO_ASSIGN: '待派单',
  TO_CLAIM: '待接单',
  TO_SIGN: '待签到',
  TO_SERVICE: '待服务',
  IN_SERVICE: '服务中',
  TO_EVALUATE: '待评价',
  CLOSED: '已关闭',
  RETURNED: '已退单',
  CANCELED: '已撤单',
};

export const workStatuses = Object.entries(statusNames).map(([key, name]) => ({
  code: WorkStatus[key as keyof typeof WorkStatus],
  name,
}));

export function statusName(status: number): string {
  return workStatuses.find(({ code }) => code === status)?.name ?? '';
}

export const workSources = [
  { code: 1, name: '客户报修' },
  { code: 2, name: '服务商建单' },
  { code: 3, name: '补建工单' },
];

export const workPriorities = [
  { code: 1, name: '一般' },
  { code: 2, name: '紧急' },
  { code: 3, name: '非常紧急' },
];

export const serviceModes = [
  { code: 1, name: '现场服务' },
  { code: 2, name: '远程处理' },
];

export const warrantyModes = [
  { code: 10, name: '整机保' },
  { code: 20, name: '单次保' },
  { code: 30, name: '人天保' },
];

export const workFeeStatuses = [
  { code: 1, name: '否' },
  { code: 2, name: '是' },
];
