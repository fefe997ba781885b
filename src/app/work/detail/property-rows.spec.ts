import { WorkStatus, WorkSysType } from '../../core/orders/work-order';
import type { Arrival, WorkDetail } from '../work-record';
import { propertyRows } from './property-rows';
import type { WorkActions } from './work-actions';
import type { WorkContext } from './work-context';

const { TO_CLAIM, TO_SIGN, TO_SERVICE, IN_SERVICE, TO_EVALUATE, CLOSED, RETURNED } = WorkStatus;

/** An alert or screen that a tap opens. */
const opened = vi.fn();
const actions = new Proxy({} as WorkActions, {
  get:
    (_, name) =>
    (...given: unknown[]) =>
      opened(name, ...given),
});

/** The user "1" works for the corporation "3", which handles the order. */
function rowsOf(work: Partial<WorkDetail>, context: Partial<WorkContext> = {}) {
  return propertyRows(
    { workStatus: IN_SERVICE, engineer: '1', serviceCorp: '3', ...work } as WorkDetail,
    {
      userId: '1',
      corpId: '3',
      can: () => true,
      isOn: () => false,
      wareApplyConfig: false,
      wareReplaceCount: 0,
      ...context,
    },
    actions,
  ).filter(({ show = true }) => show);
}

function sign(signId: number, operator: string, signerName: string): Arrival {
  return { signId, operator, signerName, signTime: 1, lon: '', lat: '' };
}

const closed: Partial<WorkDetail> = {
  workStatus: CLOSED,
  workSysType: WorkSysType.MAINTAIN,
  isSupplement: 'Y',
  faultCode: '2510',
  warrantyMode: 30,
  manDay: 2,
  helpNames: '王工',
  traffic: '3',
  trafficNote: '打车',
  goList: [{ goTime: 1, kilometers: 5 }],
  workSignList: [sign(1, '1', '李伟')],
  serviceMode: 1,
  workFeeDto: { otherFee: 1, wareUseFee: 1, otherFeeNote: '' },
  signatureStatus: '1',
  customFieldDataList: [{ fieldId: '411', fieldName: '资产编号', fieldValue: '' }],
};

it('shows the rows of a closed order in their order', () => {
  const rows = rowsOf(closed, { isOn: () => true, wareApplyConfig: true });
  expect(rows.map(({ label }) => label).join()).toBe(
    [
      '是否补建工单,服务商工单号,委托单号,委托商,设备类型,设备规格,品牌型号,出厂序列号,产品编号,产品名称,设备描述',
      '分布,故障时间,故障代码,紧急程度,要求完成时间,服务请求,解决方案,维保方式,人天,工单来源,服务模式',
      '接单时间,工程师,协同工程师,外部协同人员,电话确认时间,预约时间,出发时间,到达时间,交通工具,交通说明',
      '单程公里数,总公里数,服务开始时间,服务完成时间,是否解决,服务项目,完成情况,工单费用,费用录入完成',
      '报修附件,完成附件,客户满意度,客户签名,资产编号,物料申请,更换记录',
    ].join(),
  );
  expect(rows.find(({ label }) => label === '交通工具')?.value).toBe('步行');
});

const groups = [
  {
    configId: '1',
    groupName: '正面照',
    minNum: 1,
    maxNum: 2,
    description: '',
    fileList: ['77'],
  },
];
const file = { fileId: '88', format: 1, size: 1 };
const video = { fileId: '89', format: 2, size: 1 };
const text = { fileId: '90', format: 4, size: 1 };

/** One row, or its absence. */
const cases: [label: string, work: Partial<WorkDetail>, value: unknown][] = [
  ['设备类型', { largeClassName: '自助设备', smallClassName: '取款机' }, '[自助设备] 取款机'],
  ['品牌型号', { modelName: 'HX' }, 'HX'],
  ['服务请求', { faultType: '读卡器,屏幕', serviceRequest: '黑屏' }, '读卡器,屏幕\n黑屏'],
  ['分布', { zone: 2, zoneName: '?' }, '郊县'],
  ['分布', { zone: 3, zoneName: '海岛' }, '海岛'],
  ['人天', { warrantyMode: 30, manDay: 0 }, undefined],
  ['故障时间', { workSysType: WorkSysType.PATROL }, undefined],
  ['接单时间', { workStatus: TO_CLAIM }, undefined],
  ['单程公里数', { goList: [] }, undefined],
  ['协同工程师', { workStatus: TO_SERVICE }, undefined],
  ['协同工程师', { workStatus: TO_SERVICE, engineer: '2' }, ''],
  ['完成情况', { workStatus: RETURNED, finishDescription: '无' }, '无'],
  ['完成附件', { workStatus: RETURNED }, undefined],
  ['报修附件', { fileList: [file, video, text] }, ['88', '89']],
  ['完成附件', { workStatus: CLOSED, finishFileList: [file], fileGroupList: groups }, ['88']],
  ['正面照', { workStatus: CLOSED, finishFileList: [file], fileGroupList: groups }, undefined],
  ['正面照', { workStatus: CLOSED, fileGroupList: groups }, ['77']],
  ['客户签名', { workStatus: TO_EVALUATE, signatureStatus: '', signature: '0' }, []],
  ['客户签名', { workStatus: TO_EVALUATE, signatureStatus: '1', signature: '66' }, ['66']],
  ['客户签名', { workStatus: TO_EVALUATE, signatureStatus: '2', signature: '66' }, '无签名'],
  ['更换记录', {}, '无'],
  ['更换记录', { workStatus: TO_SIGN }, undefined],
];

it.each(cases)('%s of %o', (label, work, value) => {
  const row = rowsOf(work).find((one) => one.label === label);
  expect(row?.files?.map(({ id }) => id) ?? row?.value).toEqual(value);
  if (value === undefined) expect(row).toBeUndefined();
});

it('shows the address behind each time, and who else arrived', () => {
  const rows = rowsOf({
    goAddress: '庆春东路',
    goList: [7.5, 8, 9].map((kilometers) => ({ goTime: 1, kilometers })),
    workSignList: [sign(1, '1', '李伟'), sign(2, '2', '陈志强')],
  });
  const find = (label: string) => rows.find((row) => row.label === label);
  expect(find('3次单程公里数')?.value).toBe('7.5/8/9');
  expect(find('到达时间')?.places?.map(({ name }) => name)).toEqual([undefined, '陈志强']);
  find('出发时间')?.places?.[1].viewAddress();
  expect(opened).toHaveBeenCalledWith('viewAddress', '出发地址', '庆春东路', 2);
});

it('opens the archive only for a device that is in it', () => {
  const open = (deviceId?: string) =>
    rowsOf({ deviceId }).find(({ label }) => label === '出厂序列号')?.open;
  expect([open(), open(''), open('0')]).toEqual([undefined, undefined, undefined]);
  open('6001')?.();
  expect(opened).toHaveBeenCalledWith('serialDetail', '6001');
});

it('lets users change what is theirs to change', () => {
  const tappable = (work: Partial<WorkDetail>) =>
    rowsOf(work)
      .filter(({ tap }) => tap)
      .map(({ label }) => label);
  const assigned = { engineer: '', assignEngineerList: [{ userId: '1' }] };
  expect(tappable({ workStatus: TO_CLAIM, ...assigned })).toEqual(['接单地址', '预约时间']);
  expect(tappable({ workStatus: TO_CLAIM })).toEqual([]);
  expect(tappable({ workStatus: TO_SIGN })).toEqual(['协同工程师', '预约时间']);
  expect(tappable({ workStatus: IN_SERVICE })).toEqual(['协同工程师', '更换记录']);
  expect(tappable({ workStatus: TO_SIGN, engineer: '2' })).toEqual([]);
});
