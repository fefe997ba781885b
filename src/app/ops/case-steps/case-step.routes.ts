import type { Routes } from '@angular/router';

export const caseStepRoutes: Routes = [
  { path: 'case-add', loadComponent: () => import('./case-add').then((m) => m.CaseAdd) },
  { path: 'case-cancel', loadComponent: () => import('./case-cancel').then((m) => m.CaseCancel) },
  { path: 'case-delay', loadComponent: () => import('./case-delay').then((m) => m.CaseDelay) },
  { path: 'case-mod', loadComponent: () => import('./case-mod').then((m) => m.CaseMod) },
  { path: 'case-sign', loadComponent: () => import('./case-sign').then((m) => m.CaseSign) },
  {
    path: 'case-success',
    loadComponent: () => import('./case-success').then((m) => m.CaseSuccess),
  },
];
