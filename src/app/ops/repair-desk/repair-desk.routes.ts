import type { Routes } from '@angular/router';
import { coming } from '../../shared/coming';

export const repairDeskRoutes: Routes = [
  coming('repair-view/orvb', '报修单详情'),
  coming('repair-view/vrl', '报修单详情'),
  coming('work-associate', '关联CASE'),
  coming('turn-handle', '转处理'),
  coming('return-handle', '退单'),
  coming('remote-handle', '电话处理'),
];
