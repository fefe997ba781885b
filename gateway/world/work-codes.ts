/** What the app shows for the codes of work orders. */
export const workStatuses = [
  { code: 10, name: '待提单' },
  { code: 20, name: '待分配' },
  { code: 30, name: '待派单' },
  { code: 40, name: '待接单' },
  { code: 50, name: '待签到' },
  { code: 60, name: '待服务' },
  { code: 70, name: '服务中' },
  { code: 80, name: '待评价' },
  { code: 90, name: '已关闭' },
  { code: 100, name: '已退单' },
  { code: 110, name: '已撤单' },
];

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
