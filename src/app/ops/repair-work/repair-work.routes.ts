import type { Routes } from '@angular/router';
import { coming } from '../../shared/coming';

export const repairWorkRoutes: Routes = [
  coming('work-view/orvb', '工单详情'),
  coming('work-view/vrl', '工单详情'),
  coming('work-add', '派工'),
  coming('work-accept', '接受派工'),
  coming('work-cancel', '取消派工'),
  coming('work-refuse', '不接受派工'),
  coming('work-booking', '预约'),
  coming('work-rebooking', '重新预约'),
  coming('return-manager', '退回主管'),
];
