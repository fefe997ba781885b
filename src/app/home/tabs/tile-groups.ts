import {
  albumsOutline,
  arrowUndoOutline,
  buildOutline,
  businessOutline,
  cameraOutline,
  cardOutline,
  cashOutline,
  checkmarkDoneOutline,
  closeCircleOutline,
  cubeOutline,
  duplicateOutline,
  gitBranchOutline,
  handLeftOutline,
  hardwareChipOutline,
  headsetOutline,
  locationOutline,
  paperPlaneOutline,
  peopleOutline,
  personAddOutline,
  returnDownBackOutline,
  starOutline,
  syncOutline,
  timeOutline,
  todayOutline,
  walletOutline,
} from 'ionicons/icons';
import { total } from '../../core/counters';
import { WendroRight, WmsRight } from '../../core/right-codes';
import type { CaseCount } from '../../ops/frame/case.service';
import type { RepairCount } from '../../ops/frame/repair.service';
import type { TileGroup } from '../../shared/tiles';
import type { WorkCount } from '../../work/wendro.service';

const { IS_KL_INTEGRATING, WORK_LOCAL_FINISH, WORK_REMOTE_FINISH } = WendroRight;
const finishing = [WORK_LOCAL_FINISH, WORK_REMOTE_FINISH];

export interface TileFacts {
  work: Partial<WorkCount>;
  atmCase: Partial<CaseCount>;
  repair: Partial<RepairCount>;
  /** Whether the maker's module is in use. */
  integrating: boolean;
  serviceProvider: boolean;
}

/** Everything that the workbench can offer, in its order. */
export function tileGroups(facts: TileFacts): TileGroup[] {
  const { work, atmCase, repair, integrating, serviceProvider } = facts;
  const count = (own?: number, ...makers: (number | undefined)[]) =>
    total([own, ...(integrating ? makers : [])]);
  return [
    {
      name: '工单处理',
      optional: true,
      tiles: [
        {
          name: '提单',
          icon: paperPlaneOutline,
          list: 'dispatch',
          rights: [WendroRight.WORK_DISPATCH],
          count: work.toDispatchNum,
        },
        {
          name: '分配',
          icon: gitBranchOutline,
          list: 'handle',
          rights: [WendroRight.WORK_HANDLE],
          count: work.toHandleNum,
        },
        {
          name: '派单',
          icon: personAddOutline,
          list: 'assign',
          rights: [WendroRight.WORK_ASSIGN],
          count: count(work.toAssignNum, repair.toAssignNum),
        },
        {
          name: '接单',
          icon: handLeftOutline,
          list: 'cliam',
          rights: [WendroRight.WORK_CLAIM],
          count: count(work.toClaimNum, repair.toClaimNum),
        },
        {
          name: '签到',
          icon: locationOutline,
          list: 'sign',
          rights: [WendroRight.WORK_SIGN],
          count: count(work.toSignNum, repair.toSignNum, atmCase.toSignNum),
        },
        {
          name: '服务中',
          icon: buildOutline,
          list: 'service',
          rights: finishing,
          count: count(work.toServiceNum, atmCase.toServiceNum, repair.toServiceNum),
        },
        {
          name: '照片上传',
          icon: cameraOutline,
          list: 'modFile',
          rights: [IS_KL_INTEGRATING, ...finishing],
          count: count(work.modFileSingleFeeNum, atmCase.modFileAtmCaseNum),
        },
        {
          name: '填写费用',
          icon: walletOutline,
          list: 'workFee',
          rights: finishing,
          count: work.toFillFeeNum,
        },
        {
          name: '不通过',
          icon: closeCircleOutline,
          list: 'workReject',
          rights: finishing,
          count: work.rejectNum,
        },
        {
          name: '未审核CASE',
          icon: timeOutline,
          page: '/kl/work/case-not-audit-list',
          rights: finishing,
          show: integrating,
        },
        {
          name: '技术支持',
          icon: headsetOutline,
          list: 'support',
          rights: [WendroRight.WORK_SUPPORT],
          count: work.supportNum,
        },
        {
          name: '补建工单',
          icon: duplicateOutline,
          page: '/wendro/finish/supplement',
          rights: [WendroRight.WORK_SUPPLEMENT],
        },
      ],
    },
    {
      name: '工单查询',
      tiles: [
        { name: '全部', icon: albumsOutline, list: 'all' },
        { name: '今日工单', icon: todayOutline, list: 'today' },
        {
          name: '处理中',
          icon: syncOutline,
          list: 'serviceTodo',
          show: serviceProvider,
          count: count(work.serviceTodoNum, atmCase.serviceTodoNum, repair.serviceTodoNum),
        },
        { name: '服务完成', icon: checkmarkDoneOutline, list: 'finished' },
        { name: '已退单', icon: returnDownBackOutline, list: 'returned' },
        { name: '已撤单', icon: arrowUndoOutline, list: 'recall' },
        {
          name: '关注工单',
          icon: starOutline,
          list: 'attention',
          rights: [WendroRight.WORK_ATTENTION],
          count: work.attentionNum,
        },
        { name: 'Orvb报修', icon: cardOutline, page: '/kl/orvb/home', show: integrating },
      ],
    },
    {
      name: '设备查询',
      tiles: [
        { name: '设备查询', icon: hardwareChipOutline, page: '/device/device-info' },
        {
          name: 'ATM查询',
          icon: cashOutline,
          page: '/kl/device/device-query',
          show: integrating,
        },
      ],
    },
    {
      name: '网点查询',
      tiles: [
        { name: '服务网点', icon: peopleOutline, page: '/wendro/service-branch/list' },
        { name: '设备网点', icon: businessOutline, page: '/device/device-branch' },
      ],
    },
    {
      name: '物料查询',
      tiles: [
        {
          name: '物料申请查询',
          icon: cubeOutline,
          page: '/wms/ware-apply-list',
          rights: [WmsRight.WARE_APPLY],
        },
      ],
    },
  ];
}
