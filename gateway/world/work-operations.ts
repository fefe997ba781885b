import type { WorkOperation } from '../../src/app/work/work-record.ts';

/** What can happen to an order, by the codes and names of its history; the app knows 150 alone. */
const operations = {
  create: [100, '建单'],
  dispatch: [105, '提单'],
  handle: [110, '分配'],
  turnHandle: [115, '转处理'],
  assign: [120, '派单'],
  claim: [130, '接单'],
  phone: [135, '电话确认'],
  setOut: [140, '出发'],
  sign: [150, '签到'],
  finish: [160, '服务完成'],
  remoteFinish: [161, '远程服务完成'],
  supplementFiles: [163, '补充附件或签名'],
  editFinish: [162, '编辑完成信息'],
  checkFinish: [165, '完成审核'],
  checkFees: [167, '费用审核'],
  evaluate: [170, '评价'],
  recallRequest: [200, '客户撤单'],
  returnToDemander: [205, '退回委托商'],
  returnToCompany: [210, '派单主管退单'],
  recallAssignment: [215, '撤回派工'],
  refuseAssignment: [220, '拒绝派单'],
  returnAssignment: [225, '退回派工'],
  delay: [230, '工单延期'],
  book: [235, '修改预约时间'],
  chooseHelpers: [240, '选择协同工程师'],
  needNoParts: [245, '无需物料'],
  requestParts: [250, '申请物料'],
  replaceParts: [255, '更换物料'],
  enterFees: [260, '编辑工单费用'],
} as const;

export type OperationKey = keyof typeof operations;

export function nameOf(key: OperationKey): string {
  return operations[key][1];
}

/** An entry of the history: who did it, and below that whatever there is to tell of it. */
export function operation(
  key: OperationKey,
  operateTime: number,
  userName: string,
  ...details: string[]
): WorkOperation {
  const [operateType, operateTypeName] = operations[key];
  const lines = [`${userName} ${operateTypeName}`, ...details.filter(Boolean)];
  return { operateType, operateTypeName, summary: markup(lines), operateTime };
}

/** Lines for a text that may hold markup; what users typed in them stays text, with lines of its own. */
export function markup(lines: readonly string[]): string {
  return lines
    .map((line) => line.replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`))
    .join('\n')
    .replaceAll('\n', '<br>');
}
