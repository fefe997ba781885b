import type { Routes } from '@angular/router';

export const caseCloseRoutes: Routes = [
  { path: 'case-finish', loadComponent: () => import('./close-page').then((m) => m.ClosePage) },
  {
    path: 'case-not-audit-list',
    data: {
      title: '已关闭未审核CASE',
      endpoint: 'atmcase/listCloseNoAuditCase',
      page: 'case-detail',
    },
    loadComponent: () => import('./unsettled-cases').then((m) => m.UnsettledCases),
  },
  {
    path: 'case-pic/list',
    data: {
      title: '未上传/可修改CASE照片',
      endpoint: 'atmcase-pic/listNotAuditCasePic',
      page: 'case-pic/detail',
    },
    loadComponent: () => import('./unsettled-cases').then((m) => m.UnsettledCases),
  },
  {
    path: 'case-pic/detail',
    loadComponent: () => import('./case-photo-page').then((m) => m.CasePhotoPage),
  },
  // Photos are uploaded on the page of their CASE.
  { path: 'case-pic/menu', redirectTo: 'case-pic/list' },
  { path: 'case-pic/upload', redirectTo: 'case-pic/list' },
];
