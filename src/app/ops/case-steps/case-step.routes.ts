import type { Routes } from '@angular/router';
import { coming } from '../../shared/coming';

export const caseStepRoutes: Routes = [
  coming('case-add', '新建CASE'),
  { path: 'case-cancel', loadComponent: () => import('./case-cancel').then((m) => m.CaseCancel) },
  { path: 'case-delay', loadComponent: () => import('./case-delay').then((m) => m.CaseDelay) },
  coming('case-mod', '修改CASE'),
  { path: 'case-sign', loadComponent: () => import('./case-sign').then((m) => m.CaseSign) },
  {
    path: 'case-success',
    loadComponent: () => import('./case-success').then((m) => m.CaseSuccess),
  },
];
