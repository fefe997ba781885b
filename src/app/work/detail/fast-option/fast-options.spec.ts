import { WorkStatus } from '../../../core/orders/work-order';
import { WendroRight } from '../../../core/session/right-codes';
import type { WorkDetail } from '../../work-record';
import { fastOptions } from './fast-options';

const right = WendroRight;
const everything = Object.values(right);

// The user "1" works for the corporation "3".
const own = { serviceCorp: '3' };
const assigned = { ...own, assignEngineerList: [{ userId: '2' }, { userId: '1' }] };
const created = { creator: '1' };

const cases: [keyof typeof WorkStatus, Partial<WorkDetail>, string[], string][] = [
  ['TO_DISPATCH', created, [], '客户撤单'],
  ['TO_DISPATCH', { ...own, creator: '2' }, everything, ''],
  ['TO_HANDLE', own, everything, '退回委托商'],
  ['TO_ASSIGN', own, everything, '转处理 退回委托商 派单主管退单'],
  ['TO_ASSIGN', own, [right.WORK_TURN_HANDLE], '转处理'],
  ['TO_ASSIGN', own, [right.WORK_SERVICE_RETURN], '退回委托商'],
  ['TO_ASSIGN', own, [right.RETURN_ASSIGN_SERVICE], '派单主管退单'],
  ['TO_CLAIM', assigned, everything, '撤回派工 拒绝派工'],
  ['TO_CLAIM', own, everything, '撤回派工'],
  ['TO_CLAIM', assigned, [right.WORK_ASSIGN_REFUSE], '拒绝派工'],
  ['TO_SIGN', own, everything, '退回派工'],
  ['TO_SERVICE', own, everything, '退回派工'],
  ['IN_SERVICE', own, everything, '退回派工 工单延期'],
  ['IN_SERVICE', own, [], '工单延期'],
  ...(['TO_ASSIGN', 'TO_CLAIM', 'IN_SERVICE'] as const).map((state): (typeof cases)[number] => [
    state,
    { ...assigned, ...created, serviceCorp: '4' },
    everything,
    '',
  ]),
  ...(['TO_EVALUATE', 'CLOSED', 'RETURNED', 'CANCELED'] as const).map(
    (state): (typeof cases)[number] => [state, { ...assigned, ...created }, everything, ''],
  ),
];

it.each(cases)('%s %o: %4$s', (state, work, rights, labels) => {
  const order = { workStatus: WorkStatus[state], ...work } as WorkDetail;
  const offered = fastOptions(order, {
    userId: '1',
    corpId: '3',
    can: (code) => rights.includes(code),
    isOn: () => false,
    wareApplyConfig: false,
    wareReplaceCount: 0,
  });
  expect(offered.map(({ label }) => label).join(' ')).toBe(labels);
});
