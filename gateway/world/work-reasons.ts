import { records } from '../records.ts';

/** Why an order is turned back or aside; `type` says by which action. */
interface Reason {
  id: string;
  type: number;
  name: string;
}

/** The reasons that service companies choose from. */
export const serviceReasons = records<Reason>(() => [
  { id: '711', type: 1, name: '超出服务区域' },
  { id: '712', type: 1, name: '设备不在维保范围' },
  { id: '713', type: 1, name: '重复报修' },
  { id: '721', type: 2, name: '工程师行程冲突' },
  { id: '722', type: 2, name: '派单错误' },
  { id: '731', type: 3, name: '当前任务未完成' },
  { id: '732', type: 3, name: '路程过远' },
  { id: '741', type: 4, name: '备件未到货' },
  { id: '742', type: 4, name: '客户要求改期' },
  { id: '743', type: 4, name: '需要技术支援' },
  { id: '751', type: 5, name: '网点人手不足' },
  { id: '752', type: 5, name: '分配网点有误' },
]);

/** The reasons that customers choose from. */
export const customReasons = records<Reason>(() => [
  { id: '761', type: 1, name: '设备已恢复正常' },
  { id: '762', type: 1, name: '信息填写有误' },
  { id: '763', type: 1, name: '重复报修' },
]);
