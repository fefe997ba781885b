import type { Route, Routes } from '@angular/router';
import { coming } from '../../shared/coming';

export const caseList: Route = coming('case-list', 'CASE列表');

export const caseBrowseRoutes: Routes = [
  caseList,
  {
    path: 'case-detail',
    loadComponent: () => import('./case-detail').then((m) => m.CaseDetailPage),
  },
  coming('case-not-audit-list', '已关闭未审核CASE'),
];
