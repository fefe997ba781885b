import type { RepairDto } from '../frame/repair-record';
import { repairRows, type RepairPlace } from './repair-rows';

const tapped: string[] = [];
const actions = {
  openRepair: () => tapped.push('repair'),
  openCase: () => tapped.push('case'),
};

/** The rows that are shown, by their labels. */
function rowsOf(repair: object, place: RepairPlace = 'request') {
  const rows = repairRows(repair as RepairDto, place, actions).flat();
  return new Map(rows.filter(({ show = true }) => show).map((row) => [row.label, row]));
}

it.each([
  [{ appTypeName: '故障维修', serTypeName: '' }, '工单类型', '故障维修'],
  [{ appTypeName: '故障维修', serTypeName: '现场' }, '工单类型', '故障维修(现场)'],
  [{ appStatus: 3, appStatus2: '3' }, 'QMX工单状态', '已受理'],
  [{ appStatus: null }, 'QMX工单状态', '已受理'],
  [{ appStatus: 3, appStatus2: 4 }, 'QMX工单状态', '已受理 [已完成]'],
])("writes the bank's %o as it does itself", (repair, label, value) => {
  const statuses = { appTypeAndStatusName: '已受理', appTypeAndStatus2Name: '已完成' };
  expect(rowsOf({ serviceId: '1', ...statuses, ...repair }).get(label)?.value).toBe(value);
});

it('leaves out what the bank has not sent', () => {
  const optional = ['Orvb报修终端号', '设备品牌', '摆放地点', '退单原因', '处理情况', '相关CASE'];
  const shown = (repair: object) => {
    const rows = rowsOf({ serviceId: '1', ...repair });
    return optional.filter((label) => rows.has(label));
  };
  expect(shown({})).toEqual([]);
  expect(shown({ bxReceiveCreate: { devID: '', location: '大堂' } })).toEqual(['摆放地点']);
  expect(shown({ retReasonName: '重复', dealNote: '好', caseId: 'X1' })).toEqual(optional.slice(3));
});

it("leads to the maker's own CASEs and to the request", () => {
  const repair = { serviceId: '1', id: 'BX1' };
  expect(rowsOf({ ...repair, caseId: 'X1' }).get('相关CASE')?.open).toBeUndefined();
  rowsOf({ ...repair, caseId: 'YC1' })
    .get('相关CASE')
    ?.open?.();
  expect(rowsOf(repair, 'dispatch').get('报修单号')?.open).toBeUndefined();
  rowsOf(repair, 'order').get('报修单号')?.open?.();
  expect(tapped).toEqual(['case', 'repair']);
});

it('shows an online request by where it stands', () => {
  const repair = { serviceId: '2', retReasonName: '重复' };
  const labels = ['网点座机', '服务站', '服务工程师', '退单原因', '处理情况'];
  const shown = (place: RepairPlace) => {
    const rows = rowsOf(repair, place);
    return labels.filter((label) => rows.has(label));
  };
  expect(shown('request')).toEqual(['网点座机']);
  expect(shown('dispatch')).toEqual(['网点座机', '处理情况']);
  expect(shown('order')).toEqual(['服务站', '服务工程师', '退单原因', '处理情况']);
});
