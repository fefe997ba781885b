import type { RepairDetail, WorkOrderDto } from '../frame/repair-record';
import { isCancelable, nextAction, offeredActions } from './repair-actions';

const all: RepairDetail = {
  turnHandleFlag: 'Y',
  addWorkOrderFlag: 'Y',
  managerPhoneFlag: 'Y',
  returnFlag: 'Y',
  acceptFlag: 'Y',
  preTimeFlag: 'Y',
  rePreTimeFlag: 'Y',
  engineerPhoneFlag: 'Y',
  canReturnManagerFlag: 'Y',
  addCaseFlag: 'Y',
  associateCaseFlag: 'Y',
};

function withOrder(order: object): RepairDetail {
  return { repairDto: { workOrderDto: order as WorkOrderDto } };
}

const office = '转处理 派工 电话处理 退单';

it.each([
  ['without a work order', all, `${office} 接受 不接受 添加CASE`, '接受'],
  [
    'with one that is sent',
    { ...all, ...withOrder({ workStatus: 10, reserveDateTime: '' }) },
    `${office} 接受 不接受 添加CASE`,
    '接受',
  ],
  [
    'with an accepted one',
    { ...all, acceptFlag: 'N', ...withOrder({ workStatus: '20', reserveDateTime: '' }) },
    `${office} 预约 电话处理 退回主管 添加CASE 关联CASE`,
    '预约',
  ],
  [
    'with a booked one',
    { ...all, acceptFlag: '', ...withOrder({ workStatus: 20, reserveDateTime: '2027-01-01' }) },
    `${office} 重新预约 电话处理 退回主管 添加CASE 关联CASE`,
    '添加CASE',
  ],
  [
    'when nothing is said of a booking',
    { preTimeFlag: 'Y', rePreTimeFlag: 'Y', ...withOrder({ workStatus: 20 }) },
    '重新预约',
    '重新预约',
  ],
  ['for whoever only reads', withOrder({ workStatus: 20, reserveDateTime: '' }), '', undefined],
])('offers what the server permits %s', (_, detail: RepairDetail, labels, next) => {
  const offered = offeredActions(detail);
  expect(offered.map(({ label }) => label).join(' ')).toBe(labels);
  expect(nextAction(offered)?.label).toBe(next);
});

it('takes back the dispatch of an open work order alone', () => {
  const cancelable = (detail: RepairDetail) =>
    [10, '20', 30].map((workStatus) => isCancelable(detail, { workStatus } as WorkOrderDto));
  const accepted = { endWorkOrderFlag: 'Y', repairDto: { bxAppStatus: '3' } };
  expect(cancelable(accepted)).toEqual([true, true, false]);
  expect(cancelable({ ...accepted, repairDto: { bxAppStatus: '1' } })).not.toContain(true);
  expect(cancelable({ ...accepted, endWorkOrderFlag: 'N' })).not.toContain(true);
});
