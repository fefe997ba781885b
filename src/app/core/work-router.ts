import { WorkStatusGroups } from './work-order';

/** Describes a work list; it travels as the query of the list's page. */
export interface WorkRouter {
  key?: string;
  title?: string;
  workStatuses?: string;
  /** 1: today's orders. */
  queryScope?: number;
  isWorkFee?: string;
  isCheckPass?: string;
  isForSupplementFiles?: string;
}

/** The lists by their keys; the one of orders to be claimed is spelt "cliam" on every side. */
const WorkRouterKey: Record<string, WorkRouter | undefined> = {
  all: { title: '全部' },
  today: { title: '今日工单', queryScope: 1 },
  finished: { title: '已完成', workStatuses: '80,90' },
  recall: { title: '已撤单', workStatuses: '110' },
  returned: { title: '已退单', workStatuses: '100' },
  serviceTodo: { title: '处理中', workStatuses: WorkStatusGroups.limitWorkStatusList.join() },
  dispatch: { title: '待提单', workStatuses: '10' },
  handle: { title: '待分配', workStatuses: '20' },
  assign: { title: '待派单', workStatuses: '30' },
  cliam: { title: '待接单', workStatuses: '40' },
  sign: { title: '待签到', workStatuses: '50' },
  service: { title: '服务中', workStatuses: '60,70' },
  workFee: { title: '工单费用', workStatuses: '90,80', isWorkFee: 'Y' },
  workReject: { title: '审核不通过', isCheckPass: 'N' },
  evaluate: { title: '待评价', workStatuses: '80' },
  attention: { title: '已关注' },
  support: { title: '技术支持' },
  modFile: { title: '照片上传', isForSupplementFiles: 'true' },
};

export function workRouterOf(key: string): WorkRouter {
  return { key, ...WorkRouterKey[key] };
}
