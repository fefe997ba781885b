import type { Route, Routes } from '@angular/router';

export const caseList: Route = {
  path: 'case-list',
  loadComponent: () => import('./case-list').then((m) => m.CaseList),
};

export const caseBrowseRoutes: Routes = [
  caseList,
  {
    path: 'case-detail',
    loadComponent: () => import('./case-detail').then((m) => m.CaseDetailPage),
  },
];
