import type { Routes } from '@angular/router';
import { coming } from '../../shared/coming';

/** The steps of an order that have a screen of their own, but for the finish. */
export const actionRoutes: Routes = [
  coming('assign/to-assign', '派单'),
  coming('dispatch/to-dispatch', '分配工单'),
  coming('service-branch/list', '服务网点'),
  coming('service-branch/detail', '网点详情'),
  coming('handle/to-handle', '选择服务网点'),
  coming('handle/branch-detail', '网点详情'),
  coming('set-out/to-set-out', '出发'),
  coming('sign/to-sign', '签到'),
  coming('confirm-call', '电话确认'),
  coming('evaluate', '收到评价'),
  coming('evaluate/select-evaluate', '评价'),
  coming('evaluate/make-evaluate', '评价'),
];
