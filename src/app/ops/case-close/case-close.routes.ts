import type { Routes } from '@angular/router';

export const caseCloseRoutes: Routes = [
  { path: 'case-finish', loadComponent: () => import('./case-finish').then((m) => m.CaseFinish) },
  {
    path: 'case-pic/list',
    data: {
      title: '未上传/可修改CASE照片',
      endpoint: 'atmcase-pic/listNotAuditCasePic',
      page: 'case-pic/detail',
    },
    loadComponent: () =>
      import('../case-browse/case-not-audit-list').then((m) => m.CaseNotAuditList),
  },
  {
    path: 'case-pic/detail',
    loadComponent: () => import('./case-pictures').then((m) => m.CasePictures),
  },
  // Photos are uploaded on the page of their CASE.
  { path: 'case-pic/menu', redirectTo: 'case-pic/list' },
  { path: 'case-pic/upload', redirectTo: 'case-pic/list' },
];
