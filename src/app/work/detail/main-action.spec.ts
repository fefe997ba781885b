import { WorkStatus, WorkSysType } from '../../core/orders/work-order';
import { WendroRight, WmsRight } from '../../core/session/right-codes';
import type { WorkDetail } from '../work-record';
import { actionRows, nextStep } from './main-action';
import type { WorkContext } from './work-context';

const right = { ...WendroRight, ...WmsRight };
const everything = Object.values(right);
const { INSTALL, PATROL } = WorkSysType;

// The user "1" works for the corporation "3", which handles the order.
const own = { engineer: '1' };
const help = { engineer: '2', togetherEngineerList: [{ engineerId: '1', engineerName: '' }] };
const here = { signId: 5, operator: '1', signerName: '', signTime: 1, lon: '', lat: '' };
const gone = { ...own, goTime: 1 };
const failed = { ...own, serviceMode: 1, finishCheckStatus: 3 };
const passed = { ...failed, finishCheckStatus: 2 };
const wares = { wareApplyConfig: true };

type Case = [
  state: keyof typeof WorkStatus,
  work: Partial<WorkDetail>,
  rights: string[],
  /** Row by row; the star marks the button that stands out. */
  buttons: string,
  context?: Partial<WorkContext>,
];

const cases: Case[] = [
  ['TO_DISPATCH', {}, [right.WORK_DISPATCH], '提单*'],
  ['TO_DISPATCH', {}, [right.WORK_HANDLE], ''],
  ['TO_HANDLE', {}, [right.WORK_HANDLE], '分配*'],
  ['TO_ASSIGN', {}, everything, '远程处理 电话确认 派单*'],
  ['TO_ASSIGN', {}, everything, '派单*', { isOn: () => false }],
  ['TO_ASSIGN', { workSysType: PATROL }, everything, '电话确认 派单*'],
  ['TO_ASSIGN', {}, [right.WORK_REMOTE_FINISH], '远程处理*'],
  ['TO_CLAIM', { assignEngineerList: [{ userId: '1' }] }, [right.WORK_CLAIM], '接单*'],
  ['TO_CLAIM', { assignEngineerList: [{ userId: '2' }] }, everything, ''],

  ['TO_SIGN', own, everything, '远程处理 电话确认 出发*'],
  ['TO_SIGN', gone, everything, '远程处理 签到*'],
  ['TO_SIGN', { ...gone, workSysType: INSTALL }, everything, '签到*'],
  ['TO_SIGN', gone, [right.WORK_REMOTE_FINISH], '远程处理*'],
  ['TO_SIGN', gone, everything, '远程处理*', { corpId: '4' }],
  ['TO_SIGN', help, everything, '签到*'],
  ['IN_SERVICE', help, everything, '签到*'],
  ['IN_SERVICE', { ...help, workSignList: [here] }, everything, ''],

  ['TO_SERVICE', own, everything, '远程服务完成*'],
  ['IN_SERVICE', own, everything, '服务*'],
  ['IN_SERVICE', own, [right.WORK_SIGN], ''],
  ['IN_SERVICE', { ...own, phoneConfirmTime: 1 }, everything, '物料申请 无需申请/服务*', wares],
  [
    'IN_SERVICE',
    { ...own, phoneConfirmTime: 1, wareConfirmTime: 1 },
    everything,
    '物料申请/服务*',
    wares,
  ],
  ['IN_SERVICE', own, everything, '服务*', wares],

  ['TO_EVALUATE', { creator: '1' }, [], '评价*'],
  ['TO_EVALUATE', { creator: '2' }, everything, ''],
  ['TO_EVALUATE', { ...own, creator: '1', workFeeStatus: 1 }, everything, '编辑工单费用*'],
  ['CLOSED', failed, everything, '编辑完成信息*/补传附件'],
  ['CLOSED', { ...failed, feeCheckStatus: 3 }, everything, '编辑完成信息*/补传附件/编辑工单费用'],
  ['CLOSED', { ...failed, serviceMode: 2 }, everything, ''],
  ['CLOSED', passed, everything, ''],
  ['RETURNED', own, everything, ''],
  ['CANCELED', { ...own, creator: '1' }, everything, ''],
];

it.each(cases)('%s %o: %4$s', (state, work, rights, buttons, context) => {
  const order = { workStatus: WorkStatus[state], serviceCorp: '3', ...work } as WorkDetail;
  const rows = actionRows(order, {
    userId: '1',
    corpId: '3',
    can: (code) => rights.includes(code),
    isOn: () => true,
    wareApplyConfig: false,
    wareReplaceCount: 0,
    ...context,
  });
  const next = nextStep(rows);
  const labels = rows.map((row) =>
    row.map((one) => one.label.replace(/\s/g, '') + (one === next ? '*' : '')).join(' '),
  );
  expect(labels.join('/')).toBe(buttons);
});
