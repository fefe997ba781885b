import type { Routes } from '@angular/router';

/** The steps of an order that have a screen of their own, but for the finish. */
export const actionRoutes: Routes = [
  {
    path: 'dispatch/to-dispatch',
    loadComponent: () => import('./dispatch/to-distribute').then((m) => m.ToDistribute),
  },
  {
    path: 'handle/to-handle',
    data: { hands: true },
    loadComponent: () => import('./handle/service-branch-list').then((m) => m.ServiceBranchList),
  },
  {
    path: 'handle/branch-detail',
    loadComponent: () => import('./handle/branch-detail').then((m) => m.BranchDetail),
  },
  {
    path: 'service-branch/list',
    loadComponent: () => import('./handle/service-branch-list').then((m) => m.ServiceBranchList),
  },
  {
    path: 'service-branch/detail',
    loadComponent: () => import('./handle/branch-detail').then((m) => m.BranchDetail),
  },
  {
    path: 'assign/to-assign',
    loadComponent: () => import('./assign/work-assign').then((m) => m.WorkAssign),
  },
  {
    path: 'confirm-call',
    loadComponent: () => import('./confirm-call/confirm-call').then((m) => m.ConfirmCall),
  },
  {
    path: 'set-out/to-set-out',
    loadComponent: () => import('./set-out/to-set-out').then((m) => m.ToSetOut),
  },
  {
    path: 'sign/to-sign',
    loadComponent: () => import('./sign/work-sign').then((m) => m.WorkSign),
  },
  {
    path: 'evaluate/make-evaluate',
    loadComponent: () => import('./evaluate/make-evaluate').then((m) => m.MakeEvaluate),
  },
  // The evaluations of a period open from the statistics alone, for what was chosen there.
  { path: 'evaluate/select-evaluate', redirectTo: 'evaluate' },
  {
    path: 'evaluate',
    loadComponent: () => import('./evaluate/evaluate').then((m) => m.Evaluate),
  },
];
