import {
  DeviceRight,
  UasRight,
  WendroRight,
  WmsRight,
} from '../../src/app/core/session/right-codes.ts';

const { IS_KL_INTEGRATING, ...work } = WendroRight;
const common = [
  UasRight.COMMON,
  WendroRight.WORK_TODO,
  WendroRight.WORK_HISTORY,
  WendroRight.WORK_DETAIL,
];

const engineer = [
  ...common,
  WendroRight.WORK_CLAIM,
  WendroRight.WORK_ASSIGN_REFUSE,
  WendroRight.WORK_ASSIGN_RETURN,
  WendroRight.WORK_BOOKING_CHANGE,
  WendroRight.WORK_PHONE_CONFIRM,
  WendroRight.WORK_ENGINEER_GO,
  WendroRight.WORK_SIGN,
  WendroRight.WORK_REMOTE_FINISH,
  WendroRight.WORK_LOCAL_FINISH,
  WendroRight.WORK_WARE_USED,
  WendroRight.WORK_WARE_USED_ADD,
  WendroRight.WORK_SUPPLEMENT,
  WendroRight.WORK_ATTENTION,
  WendroRight.WORK_SUPPORT,
  DeviceRight.DEVICE_INFO,
  DeviceRight.DEVICE_INFO_VIEW,
  WmsRight.WARE_APPLY,
  WmsRight.WARE_APPLY_QUERY,
  WmsRight.WARE_APPLY_ADD,
  WmsRight.WARE_APPLY_RECEIVE,
];

/** What each kind of user may do in his corporation. */
export const roles = {
  /** A customer's employee, who reports broken machines. */
  customer: [
    ...common,
    WendroRight.WORK_ADD,
    WendroRight.WORK_DISPATCH,
    WendroRight.WORK_CUSTOM_RECALL,
    WendroRight.WORK_EVALUATE,
    WendroRight.WORK_ATTENTION,
    WendroRight.WORK_ALL_LIST,
    DeviceRight.DEVICE_INFO,
    DeviceRight.DEVICE_INFO_VIEW,
  ],
  engineer,
  dispatcher: [
    ...common,
    WendroRight.WORK_ADD,
    WendroRight.WORK_HANDLE,
    WendroRight.WORK_DISPATCH,
    WendroRight.WORK_SERVICE_RETURN,
    WendroRight.WORK_TURN_HANDLE,
    WendroRight.WORK_ASSIGN,
    WendroRight.WORK_ASSIGN_ALL,
    WendroRight.WORK_ASSIGN_RECALL,
    WendroRight.WORK_BOOKING_CHANGE,
    WendroRight.WORK_ATTENTION,
    WendroRight.WORK_FOLLOW,
    WendroRight.WORK_ALL_LIST,
    WendroRight.SERVICE_BRANCH_LIST,
    DeviceRight.DEVICE_INFO,
    DeviceRight.DEVICE_INFO_VIEW,
  ],
  manager: [UasRight, work, DeviceRight, WmsRight].flatMap((table) => Object.values<string>(table)),
  /** The maker's own staff work on maintenance cases; its managers may do everything. */
  maker: [UasRight, work, DeviceRight, WmsRight]
    .flatMap((table) => Object.values<string>(table))
    .concat(IS_KL_INTEGRATING),
  makerEngineer: [...engineer, IS_KL_INTEGRATING],
};
