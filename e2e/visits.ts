import { dayOf } from '../gateway/world/days.ts';
import { cases } from '../gateway/world/kl-cases.ts';
import { failedSends } from '../gateway/world/kl-failed-sends.ts';
import { machines } from '../gateway/world/kl-machines.ts';
import { bankParts, media } from '../gateway/world/kl-orvb-registers.ts';
import { partReplaces } from '../gateway/world/kl-part-replaces.ts';
import { repairs } from '../gateway/world/kl-repairs.ts';
import { visitsTo, type VisitKind } from '../gateway/world/kl-visits.ts';
import { sentWares, wareApplies } from '../gateway/world/ware-applies.ts';
import { works } from '../gateway/world/works.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';

const { TO_DISPATCH, TO_HANDLE, TO_ASSIGN, TO_CLAIM, TO_SIGN, IN_SERVICE, TO_EVALUATE, CLOSED } =
  WorkStatus;

/** An order of 李伟 and his company, as soon as it is theirs, for the bank of 周敏. */
function workIn(workStatus: number): string {
  const work = works.find(
    ({ demanderCorp, serviceCorp = '3', assignEngineerList = [{ userId: '1001' }], ...one }) =>
      one.workStatus === workStatus &&
      demanderCorp === '1' &&
      serviceCorp === '3' &&
      assignEngineerList.some(({ userId }) => userId === '1001'),
  );
  return work?.workId ?? '';
}

/** A repair request whose next step is its manager's or its engineer's, and the order for it. */
function repairOf(userId: string, workStatus: number, serviceId = '1', isBooked = false) {
  const found = repairs.find(({ manager, orders, ...one }) => {
    const { executor, reserveDateTime } = orders.at(-1) ?? {};
    return (
      one.workStatus === workStatus &&
      one.serviceId === serviceId &&
      (workStatus === TO_ASSIGN ? manager : executor) === userId &&
      !!reserveDateTime === isBooked
    );
  });
  const workOrderId = found?.orders.at(-1)?.workOrderId ?? '';
  return { repairId: found?.id ?? '', workOrderId, serviceId };
}

/** An open CASE of 黄志刚, for the bank that asks for more than others. */
function caseIn(workStatus: number): Record<string, string> {
  const found = cases.find(
    ({ engineers, customId, ...one }) =>
      one.workStatus === workStatus && engineers.includes('1012') && customId.startsWith('AAA'),
  );
  return { workCode: found?.workCode ?? '' };
}

const [replaced] = partReplaces.filter(({ workCode, audited }) =>
  cases.some(
    ({ engineers, ...one }) =>
      !audited &&
      one.workCode === workCode &&
      one.workStatus === IN_SERVICE &&
      engineers.includes('1012'),
  ),
);

/** What one of the bank's registers has of that CASE. */
function recordIn(register: readonly { replaceId: number; caseId: string }[]) {
  const { workCode } = caseIn(IN_SERVICE);
  const found = register.find(({ caseId }) => caseId === workCode);
  return { workCode, ycaseId: workCode, replaceId: `${found?.replaceId}` };
}

/** With CASEs and records of all kinds. */
const [machine] = machines.filter(({ serial }) => serial === 'KV22A100725');
const { deviceModel } = machine;
const ofMachine = { serial: machine.serial, deviceModel };

function visitOf(kind: VisitKind): Record<string, string> {
  return { recordId: visitsTo(machine, kind)[0].recordId };
}

const [wareApply] = wareApplies.filter(({ requester }) => requester === '1001');
const [toSignFor] = sentWares.filter(({ status }) => !status);
const today = dayOf(Date.now());
const protocol = { id: '1', name: '用户协议', url: '/api/uas/protocol/document/1' };

/**
 * Who opens which screen, and with which query. A new screen gets its line here, and screens.spec.ts
 * then tries it in all ways. For one screen alone, after `npm run build:dev`:
 *
 *   npx playwright test screens -g /wendro/work-detail
 */
export const visits: [userName: string, screen: string, query?: Record<string, string>][] = [
  ['', '/tutorial'],
  ['', '/user/login'],
  ['', '/user/sms-login', { mobile: '13800000001' }],
  ['', '/user/register', { mobile: '13900000001' }],
  ['', '/user/forget'],
  ['李伟', '/protocol/confirm', { json: JSON.stringify([protocol]) }],
  ['李伟', '/protocol/protocolAndPrivacy', protocol],

  ['李伟', '/home/main'],
  ['李伟', '/home/wendro'],
  ['李伟', '/home/message'],
  ['李伟', '/home/my'],
  ['李伟', '/message/reminder', { appId: '10001', appName: '工单服务' }],
  ['李伟', '/message/contact'],
  ['李伟', '/message/contact/add-label'],
  ['李伟', '/message/contact/card-detail', { friendId: '1005' }],
  ['李伟', '/message/contact/colleague'],
  ['李伟', '/message/contact/contact-detail', { friendId: '1005' }],
  ['李伟', '/message/contact/crop'],
  ['李伟', '/message/contact/labels'],
  ['李伟', '/message/contact/new-friend'],
  ['李伟', '/message/contact/new-friend/add-friend'],
  [
    '李伟',
    '/message/contact/new-friend/short-detail',
    { detail: JSON.stringify({ userId: '1005', nickname: '周敏', sex: '2' }) },
  ],
  ['李伟', '/message/contact/search'],

  ['周敏', '/wendro/demander-add'],
  ['王芳', '/wendro/service-add'],
  ['李伟', '/wendro/menu-group', { key: 'cliam', title: '待接单', workStatuses: '40' }],
  ['李伟', '/wendro/work-list', { key: 'all', title: '全部' }],
  ['李伟', '/wendro/work-list/device', { deviceId: '6001', title: '工单信息' }],
  ['李伟', '/wendro/work-detail', { workId: workIn(TO_CLAIM) }],
  ['李伟', '/wendro/work-detail/work-fee', { workId: workIn(IN_SERVICE) }],
  ['李伟', '/wendro/work-success', { workId: workIn(IN_SERVICE), type: 'claim' }],
  ['周敏', '/wendro/dispatch/to-dispatch', { workId: workIn(TO_DISPATCH), demanderCorp: '1' }],
  ['王芳', '/wendro/handle/to-handle', { workId: workIn(TO_HANDLE), serviceCorp: '3' }],
  ['王芳', '/wendro/handle/branch-detail', { workId: workIn(TO_HANDLE), branchId: '31' }],
  ['李伟', '/wendro/service-branch/list'],
  ['李伟', '/wendro/service-branch/detail', { branchId: '31' }],
  ['王芳', '/wendro/assign/to-assign', { workId: workIn(TO_ASSIGN) }],
  ['李伟', '/wendro/confirm-call', { workId: workIn(TO_SIGN) }],
  ['李伟', '/wendro/set-out/to-set-out', { workId: workIn(TO_SIGN) }],
  ['李伟', '/wendro/sign/to-sign', { workId: workIn(TO_SIGN) }],
  ['王芳', '/wendro/evaluate'],
  [
    '周敏',
    '/wendro/evaluate/make-evaluate',
    { workId: workIn(TO_EVALUATE), workTypeName: 'ATM维修', serviceCorp: '3' },
  ],
  ['李伟', '/wendro/work-detail/to-locale-finish', { workId: workIn(IN_SERVICE) }],
  ['李伟', '/wendro/work-detail/edit-locale-finish', { workId: workIn(TO_EVALUATE) }],
  ['李伟', '/wendro/work-detail/edit-work-fee', { workId: workIn(TO_EVALUATE) }],
  ['李伟', '/wendro/work-detail/to-remote-finish', { workId: workIn(TO_SIGN) }],
  ['李伟', '/wendro/work-detail/supplement'],
  ['李伟', '/wendro/work-detail/supplement-files', { workId: workIn(TO_EVALUATE) }],

  ['李伟', '/more'],
  ['李伟', '/more/user-list'],
  ['李伟', '/more/pos-track', { userId: '1002', userName: '陈志强' }],
  ['李伟', '/my/setting'],
  ['李伟', '/my/setting/change-password'],
  ['李伟', '/my/setting/notification'],
  ['李伟', '/my/setting/about'],
  ['李伟', '/my/setting/develop'],
  ['李伟', '/my/user-info'],
  ['李伟', '/my/user-info/query-big-face-img'],
  ['李伟', '/my/user-info/update-nickname'],
  ['李伟', '/my/user-info/update-logon-id'],
  ['李伟', '/my/user-info/user-email'],
  ['李伟', '/my/user-info/user-sign'],
  ['李伟', '/my/user-info/query-mobile'],
  ['李伟', '/my/user-info/update-mobile'],
  ['李伟', '/my/user-info/send-sms', { mobile: '13900001234' }],
  ['李伟', '/my/user-info/select-region'],
  ['李伟', '/my/user-info/user-address'],
  ['李伟', '/my/user-info/user-address-add'],
  ['李伟', '/my/user-info/user-address-mod', { addrId: '90001' }],
  ['李伟', '/my/user-info/show-qr-code'],
  ['李伟', '/my/user-info/list-realname'],
  ['李伟', '/my/user-info/show-realname', { username: '李伟', idCard: '3301**********1001' }],
  ['郑凯', '/my/user-info/certify-idcard'],
  ['李伟', '/my/user-info/query-pos-track'],
  [
    '李伟',
    '/my/user-info/list-pos-track',
    { posStartTime: `${today} 00:00`, posEndTime: `${today} 23:59` },
  ],
  ['李伟', '/my/wallet'],
  ['李伟', '/my/wallet/wallet-detail'],

  ['李伟', '/device/device-info', { branchId: '401', branchName: '滨江支行' }],
  ['李伟', '/device/device-list'],
  ['李伟', '/device/device-detail', { deviceId: '6001' }],
  ['李伟', '/device/device-branch'],
  ['李伟', '/device/branch-detail', { branchId: '401' }],
  ['周敏', '/device/select-custom'],
  ['周敏', '/device/select-branch'],
  ['周敏', '/device/select-brand'],
  ['周敏', '/device/select-class'],
  ['周敏', '/device/select-model'],

  ['李伟', '/wms/ware-apply-list'],
  ['李伟', '/wms/ware-apply-add', { workId: workIn(IN_SERVICE) }],
  ['李伟', '/wms/ware-apply-edit', { id: wareApply.id }],
  ['李伟', '/wms/ware-apply-view', { id: wareApply.id }],
  ['李伟', '/wms/ware-apply-receive', { mainId: toSignFor.applyId, detailIdList: toSignFor.id }],
  ['李伟', '/wms/ware-apply-signinfo', { id: wareApply.id }],

  ['陈建国', '/my/corp'],
  ['李伟', '/my/corp/registry'],
  ['陈建国', '/my/corp/corp-info', { corpId: '5' }],
  ['陈建国', '/my/corp/edit-corp', { corpId: '5' }],
  [
    '陈建国',
    '/my/corp/verify',
    { corpId: '5', cityCode: '3301', corpName: '杭州城东机电维修服务部' },
  ],
  ['李伟', '/my/corp/join-corp'],
  ['周敏', '/my/corp/join-apply', { corpId: '3' }],
  ['陈建国', '/my/corp/add-admin', { corpId: '3' }],
  ['陈建国', '/my/corp/choose-admin'],
  ['陈建国', '/my/corp/change-password', { corpId: '3' }],

  ['赵磊', '/kl/work/repair-list', { key: 'all', title: '全部', serviceId: '1,2' }],
  ['赵磊', '/kl/work/repair-view/orvb', repairOf('1007', TO_ASSIGN)],
  ['黄志刚', '/kl/work/repair-view/vrl', repairOf('1012', TO_SIGN, '2')],
  ['赵磊', '/kl/work/turn-handle', repairOf('1007', TO_ASSIGN)],
  ['赵磊', '/kl/work/return-handle', repairOf('1007', TO_ASSIGN)],
  ['赵磊', '/kl/work/remote-handle', { ...repairOf('1007', TO_ASSIGN), remoteFlag: '1' }],
  ['黄志刚', '/kl/work/work-associate', repairOf('1012', TO_SIGN)],
  ['赵磊', '/kl/work/repair-success', { ...repairOf('1007', TO_ASSIGN), type: 'turn' }],
  ['赵磊', '/kl/orvb/home'],
  ['赵磊', '/kl/orvb/menu-group', { key: 'sign', title: '待签到', workStatuses: '50' }],
  ['赵磊', '/kl/orvb/bxsend-create-fail/list'],
  ['赵磊', '/kl/orvb/bxsend-create-fail/mod', { tranID: failedSends[0].tranID }],

  ['孙丽娟', '/kl/work/work-add', repairOf('1011', TO_ASSIGN)],
  ['孙丽娟', '/kl/work/work-cancel', repairOf('1012', TO_CLAIM)],
  ['黄志刚', '/kl/work/work-accept', repairOf('1012', TO_CLAIM)],
  ['黄志刚', '/kl/work/work-refuse', repairOf('1012', TO_CLAIM)],
  ['黄志刚', '/kl/work/work-booking', repairOf('1012', TO_SIGN)],
  ['黄志刚', '/kl/work/work-rebooking', repairOf('1012', TO_SIGN, '1', true)],
  ['黄志刚', '/kl/work/return-manager', repairOf('1012', TO_SIGN)],
  ['黄志刚', '/kl/work/work-view/orvb', repairOf('1012', TO_SIGN, '1', true)],
  ['黄志刚', '/kl/work/work-view/vrl', repairOf('1012', TO_SIGN, '2')],

  ['黄志刚', '/kl/work/case-list', { key: 'all', title: '全部' }],
  ['黄志刚', '/kl/work/case-not-audit-list'],
  ['黄志刚', '/kl/work/case-detail', caseIn(IN_SERVICE)],
  ['黄志刚', '/kl/work/case-add'],
  ['黄志刚', '/kl/work/case-mod', caseIn(TO_SIGN)],
  ['黄志刚', '/kl/work/case-sign', caseIn(TO_SIGN)],
  ['黄志刚', '/kl/work/case-delay', caseIn(TO_SIGN)],
  ['黄志刚', '/kl/work/case-cancel', caseIn(TO_SIGN)],
  ['黄志刚', '/kl/work/case-success', { ...caseIn(TO_SIGN), type: 'mod' }],
  ['黄志刚', '/kl/work/case-finish', caseIn(IN_SERVICE)],
  ['黄志刚', '/kl/work/case-pic/list'],
  ['黄志刚', '/kl/work/case-pic/detail', caseIn(CLOSED)],
  ['黄志刚', '/kl/work/kl-part/list', { workCode: replaced.workCode }],
  ['黄志刚', '/kl/work/kl-part/list-view', { workCode: replaced.workCode }],
  ['黄志刚', '/kl/work/kl-part/add', caseIn(IN_SERVICE)],
  ['黄志刚', '/kl/work/kl-part/mod', { workCode: replaced.workCode, partReplaceId: replaced.id }],
  ['黄志刚', '/kl/work/orvb-media/list', caseIn(IN_SERVICE)],
  ['黄志刚', '/kl/work/orvb-media/list-view', caseIn(IN_SERVICE)],
  ['黄志刚', '/kl/work/orvb-media/add', caseIn(IN_SERVICE)],
  ['黄志刚', '/kl/work/orvb-media/mod', recordIn(media)],
  ['黄志刚', '/kl/work/orvb-part/list', caseIn(IN_SERVICE)],
  ['黄志刚', '/kl/work/orvb-part/list-view', caseIn(IN_SERVICE)],
  ['黄志刚', '/kl/work/orvb-part/add', caseIn(IN_SERVICE)],
  ['黄志刚', '/kl/work/orvb-part/mod', recordIn(bankParts)],

  ['黄志刚', '/kl/device/device-query'],
  ['黄志刚', '/kl/device/device-list', { serial: 'KV22', deviceCode: '', lightingLamp: 'N' }],
  ['黄志刚', '/kl/device/device-detail', ofMachine],
  ['黄志刚', '/kl/device/device-archive', ofMachine],
  ['黄志刚', '/kl/device/install-record', ofMachine],
  ['黄志刚', '/kl/device/update-record', ofMachine],
  ['黄志刚', '/kl/device/recent-case', ofMachine],
  ['黄志刚', '/kl/device/recent-partreplace', ofMachine],
  [
    '黄志刚',
    '/kl/device/view-part-replace',
    { ycaseId: replaced.workCode, zcodeName: '读卡器模块', replaceType: '0', quantity: '1' },
  ],
  ['黄志刚', '/kl/device/maintain-pm', ofMachine],
  ['黄志刚', '/kl/device/maintain-detail', visitOf('maintain')],
  ['黄志刚', '/kl/device/pm-detail', visitOf('pm')],
];
