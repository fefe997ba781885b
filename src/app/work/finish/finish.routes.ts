import type { Routes } from '@angular/router';
import { coming } from '../../shared/coming';

/** They also stand below the order's own page. */
export const finishRoutes: Routes = [
  {
    path: 'to-locale-finish',
    loadComponent: () => import('./finish-page').then((m) => m.FinishPage),
  },
  coming('to-remote-finish', '远程服务完成'),
  coming('supplement', '补建工单'),
  {
    path: 'edit-locale-finish',
    data: { isEdit: true },
    loadComponent: () => import('./finish-page').then((m) => m.FinishPage),
  },
  coming('supplement-files', '补充附件或签名'),
  coming('edit-work-fee', '编辑工单费用'),
];
