import type { CaseCount, RepairCount, WorkCount } from './status-count';
import { WorkStatusGroups } from './work-order';

/** What the page of a list asks the server for. */
export interface ListCriteria {
  workStatuses?: string;
  /** 1: today's orders. */
  queryScope?: number;
  isWorkFee?: string;
  isCheckPass?: string;
}

/** Describes a work list; it travels as the query of the list's page. */
export interface WorkRouter extends ListCriteria {
  key?: string;
  title?: string;
  isForSupplementFiles?: string;
}

/** What a list may hold: work orders, and the maker's repair requests and CASEs. */
const workKinds = ['work', 'repair', 'atmCase'] as const;
export type WorkKind = (typeof workKinds)[number];

interface WorkListInfo {
  router: WorkRouter & { title: string };
  /** The kinds of records that it holds, each with the name of its number; '' when it has none. */
  counts: {
    work?: keyof WorkCount | '';
    repair?: keyof RepairCount | '';
    atmCase?: keyof CaseCount | '';
  };
  /** The menu shows no sum of its numbers. */
  withoutTotal?: true;
  /** Everybody's records; without it, those whose next step is the user's. */
  everybody?: true;
  /** The field by which the server finds its work orders. */
  flag?: 'isAttention' | 'isSupport';
  /** The kinds for which the filter also offers the states. */
  stateFilter?: readonly WorkKind[];
}

/** All lists by their keys. The server too says "cliam" for the orders to be claimed. */
const workLists = {
  all: {
    router: { title: '全部' },
    counts: { work: '', repair: '', atmCase: '' },
    everybody: true,
    stateFilter: ['work', 'repair'],
  },
  today: {
    router: { title: '今日工单', queryScope: 1 },
    counts: { work: '', repair: '', atmCase: '' },
    everybody: true,
    stateFilter: ['work', 'repair'],
  },
  finished: {
    router: { title: '已完成', workStatuses: '80,90' },
    counts: { work: '', repair: '', atmCase: '' },
    everybody: true,
    stateFilter: ['repair'],
  },
  recall: {
    router: { title: '已撤单', workStatuses: '110' },
    counts: { work: '', repair: '', atmCase: '' },
    everybody: true,
  },
  returned: {
    router: { title: '已退单', workStatuses: '100' },
    counts: { work: '', repair: '' },
    everybody: true,
  },
  serviceTodo: {
    router: { title: '处理中', workStatuses: WorkStatusGroups.limitWorkStatusList.join() },
    counts: { work: 'serviceTodoNum', repair: 'serviceTodoNum', atmCase: 'serviceTodoNum' },
    everybody: true,
    stateFilter: ['work', 'repair'],
  },
  dispatch: {
    router: { title: '待提单', workStatuses: '10' },
    counts: { work: 'toDispatchNum' },
  },
  handle: {
    router: { title: '待分配', workStatuses: '20' },
    counts: { work: 'toHandleNum' },
  },
  assign: {
    router: { title: '待派单', workStatuses: '30' },
    counts: { work: 'toAssignNum', repair: 'toAssignNum' },
  },
  cliam: {
    router: { title: '待接单', workStatuses: '40' },
    counts: { work: 'toClaimNum', repair: 'toClaimNum' },
  },
  sign: {
    router: { title: '待签到', workStatuses: '50' },
    counts: { work: 'toSignNum', repair: 'toSignNum', atmCase: 'toSignNum' },
  },
  service: {
    router: { title: '服务中', workStatuses: '60,70' },
    counts: { work: 'toServiceNum', repair: 'toServiceNum', atmCase: 'toServiceNum' },
  },
  workFee: {
    router: { title: '工单费用', workStatuses: '90,80', isWorkFee: 'Y' },
    counts: { work: 'toFillFeeNum' },
  },
  workReject: {
    router: { title: '审核不通过', isCheckPass: 'N' },
    counts: { work: 'rejectNum' },
    withoutTotal: true,
  },
  evaluate: {
    router: { title: '待评价', workStatuses: '80' },
    counts: { work: 'toEvaluateNum' },
  },
  attention: {
    router: { title: '已关注' },
    counts: { work: 'attentionNum' },
    withoutTotal: true,
    everybody: true,
    flag: 'isAttention',
  },
  support: {
    router: { title: '技术支持' },
    counts: { work: 'supportNum' },
    withoutTotal: true,
    everybody: true,
    flag: 'isSupport',
  },
  modFile: {
    router: { title: '照片上传', isForSupplementFiles: 'true' },
    counts: { work: 'modFileSingleFeeNum', atmCase: 'modFileAtmCaseNum' },
    withoutTotal: true,
  },
} satisfies Record<string, WorkListInfo>;

export type WorkRouterKey = keyof typeof workLists;

export function workRouterOf(key: WorkRouterKey): WorkRouter {
  return { key, ...workLists[key].router };
}

const unknownList: WorkListInfo = {
  router: { title: '' },
  counts: { work: '' },
  withoutTotal: true,
};

/** Finds a list by the key in an address. */
export function workListOf(key = ''): WorkListInfo {
  return (workLists as Record<string, WorkListInfo | undefined>)[key] ?? unknownList;
}

/** The numbers that a screen shows, as far as they are known. */
export type WorkNumbers = { [Kind in WorkKind]?: Record<string, number | undefined> };

/** How many records of each kind a list holds, for the kinds that the screen counts. */
export function countsOf(key: string | undefined, numbers: WorkNumbers) {
  const { counts } = workListOf(key);
  return workKinds
    .filter((kind) => numbers[kind] && counts[kind] !== undefined)
    .map((kind) => ({ kind, count: numbers[kind]?.[counts[kind] ?? ''] }));
}
