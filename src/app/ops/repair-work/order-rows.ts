import type { Fact } from '../../shared/cards/facts';
import type { RepairDetail, WorkOrderDto } from '../frame/repair-record';
import { sentAt } from '../repair-desk/repair-rows';

export interface WorkOrderDetail extends RepairDetail {
  workOrderDto?: WorkOrderDto | null;
  /** "Y" lets the user open the CASE of the request. */
  viewCaseFlag?: string;
}

/** What is known of a work order; its texts come as markup. */
export function orderRows(detail: WorkOrderDetail, viewCase: () => void): Fact[] {
  const order = detail.workOrderDto ?? {};
  return [
    { label: '服务站', value: order.bureauName },
    { label: '工程师', value: order.executorName },
    { label: '派工人', value: order.senderName },
    { label: '派工时间', value: sentAt(order) },
    { label: '处理状态', value: detail.workStatusMap?.[`${order.workStatus}`] },
    { label: '任务描述', html: order.taskNote ?? '' },
    {
      label: '相关CASE',
      value: detail.repairDto?.caseId,
      open: viewCase,
      show: detail.viewCaseFlag === 'Y',
    },
    { label: '预约时间', value: order.reserveDateTime, show: !!order.reserveDateTime },
    { label: '重新预约原因', html: order.reNewPreNote ?? '', show: !!order.reNewPreNote },
  ];
}
