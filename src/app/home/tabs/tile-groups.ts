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
import { WendroRight, WmsRight } from '../../core/session/right-codes';
import type { TileGroup } from '../../shared/cards/tiles';

const {
  IS_KL_INTEGRATING,
  WORK_ASSIGN,
  WORK_ATTENTION,
  WORK_CLAIM,
  WORK_DISPATCH,
  WORK_HANDLE,
  WORK_LOCAL_FINISH,
  WORK_REMOTE_FINISH,
  WORK_SIGN,
  WORK_SUPPLEMENT,
  WORK_SUPPORT,
} = WendroRight;
const finishing = [WORK_LOCAL_FINISH, WORK_REMOTE_FINISH];

export interface TileFacts {
  /** Whether the maker's module is in use. */
  integrating: boolean;
  serviceProvider: boolean;
}

/** Everything that the workbench can offer, in its order. */
export function tileGroups({ integrating, serviceProvider }: TileFacts): TileGroup[] {
  return [
    {
      name: '工单处理',
      optional: true,
      tiles: [
        { name: '提单', icon: paperPlaneOutline, list: 'dispatch', rights: [WORK_DISPATCH] },
        { name: '分配', icon: gitBranchOutline, list: 'handle', rights: [WORK_HANDLE] },
        { name: '派单', icon: personAddOutline, list: 'assign', rights: [WORK_ASSIGN] },
        { name: '接单', icon: handLeftOutline, list: 'cliam', rights: [WORK_CLAIM] },
        { name: '签到', icon: locationOutline, list: 'sign', rights: [WORK_SIGN] },
        { name: '服务中', icon: buildOutline, list: 'service', rights: finishing },
        {
          name: '照片上传',
          icon: cameraOutline,
          list: 'modFile',
          rights: [IS_KL_INTEGRATING, ...finishing],
        },
        { name: '填写费用', icon: walletOutline, list: 'workFee', rights: finishing },
        { name: '不通过', icon: closeCircleOutline, list: 'workReject', rights: finishing },
        {
          name: '未审核CASE',
          icon: timeOutline,
          page: '/kl/work/case-not-audit-list',
          rights: finishing,
          show: integrating,
        },
        { name: '技术支持', icon: headsetOutline, list: 'support', rights: [WORK_SUPPORT] },
        {
          name: '补建工单',
          icon: duplicateOutline,
          page: '/wendro/finish/supplement',
          rights: [WORK_SUPPLEMENT],
        },
      ],
    },
    {
      name: '工单查询',
      tiles: [
        { name: '全部', icon: albumsOutline, list: 'all' },
        { name: '今日工单', icon: todayOutline, list: 'today' },
        { name: '处理中', icon: syncOutline, list: 'serviceTodo', show: serviceProvider },
        { name: '服务完成', icon: checkmarkDoneOutline, list: 'finished' },
        { name: '已退单', icon: returnDownBackOutline, list: 'returned' },
        { name: '已撤单', icon: arrowUndoOutline, list: 'recall' },
        { name: '关注工单', icon: starOutline, list: 'attention', rights: [WORK_ATTENTION] },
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
