import type { Route, Routes } from '@angular/router';

export const repairList: Route = {
  path: 'repair-list',
  loadComponent: () => import('./repair-list').then((m) => m.RepairList),
};

/** The area of the bank that has a repair system of its own. */
export const orvbRoutes: Routes = [
  { path: 'home', loadComponent: () => import('./orvb-home').then((m) => m.OrvbHome) },
  {
    path: 'bxsend-create-fail/list',
    loadComponent: () => import('./failed-send-list').then((m) => m.FailedSendList),
  },
  {
    path: 'bxsend-create-fail/mod',
    loadComponent: () => import('./failed-send-mod').then((m) => m.FailedSendMod),
  },
];
