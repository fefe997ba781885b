// Used by the gateway too: constants alone, no imports.

/** Where a work order stands. Screens compare these numbers; `theme.css` colours them, as `.state-10`. */
export const WorkStatus = {
  TO_DISPATCH: 10,
  TO_HANDLE: 20,
  TO_ASSIGN: 30,
  TO_CLAIM: 40,
  TO_SIGN: 50,
  TO_SERVICE: 60,
  IN_SERVICE: 70,
  TO_EVALUATE: 80,
  CLOSED: 90,
  RETURNED: 100,
  CANCELED: 110,
} as const;

/** The states that lists and counters ask for together. */
export const WorkStatusGroups = {
  /** Open, the user's own. */
  todoWorkStatusList: [10, 20, 30, 40, 50, 60, 70],
  /** Open, not yet in service. */
  todoExceptServiceWorkStatusList: [10, 20, 30, 40, 50, 60],
  /** Open, past dispatch. */
  limitWorkStatusList: [20, 30, 40, 50, 60, 70],
  finishedWorkStatusList: [80, 90],
} as const;

/** The platform's own kind of a work type. */
export const WorkSysType = {
  MAINTAIN: 1,
  PATROL: 2,
  INSTALL: 3,
  CONSULT: 4,
  COMPLAINED: 5,
  TRAIN: 7,
  DELIVER: 8,
  OTHER: 99,
} as const;

/** Published after a change, for the screens that show it. */
export const WorkTopics = {
  WendroPageChanged: 'wendro:topic-wendro-page-changed',
  WorkListPageChanged: 'wendro:topic-work-list-page-changed',
  WorkDetailPageChanged: 'wendro:topic-work-detail-page-changed',
} as const;

export const WorkFeeName = {
  wareUseFee: '备件费用',
  otherFee: '其他费用',
} as const;

/** The means of travel by their codes. */
export const TrafficType: Readonly<Record<number, string | undefined>> = {
  1: '公交',
  2: '摩的',
  3: '步行',
  4: '长途汽车',
  5: '现场',
  6: '出租车',
  7: '火车',
  8: '飞机',
  9: '公司车',
  10: '银行车',
  11: '郊县汽车',
  12: '轮渡',
};

/** The choices of an overall evaluation, in their order on the screen. */
export const SatisfactionLevel = [
  { label: '非常满意', value: 5 },
  { label: '满意', value: 4 },
  { label: '一般满意', value: 3 },
  { label: '不满意', value: 2 },
  { label: '极不满意', value: 1 },
] as const;

/** The customer's signature under a finished order. */
export const AuditResult = {
  /** Signed. */
  PASS: '1',
  /** No signature. */
  REFUSE: '2',
  /** To be supplied later. */
  SUPPLEMENT: '3',
} as const;
