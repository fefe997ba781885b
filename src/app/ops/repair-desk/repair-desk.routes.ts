import type { Routes } from '@angular/router';
import { coming } from '../../shared/coming';

export const repairDeskRoutes: Routes = [
  ...['repair-view/orvb', 'repair-view/vrl'].map((path) => ({
    path,
    loadComponent: () => import('./repair-view').then((m) => m.RepairView),
  })),
  coming('work-associate', '关联CASE'),
  coming('turn-handle', '转处理'),
  coming('return-handle', '退单'),
  coming('remote-handle', '电话处理'),
];
