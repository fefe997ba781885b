import type { Route, Routes } from '@angular/router';
import { coming } from '../../shared/coming';

export const repairList: Route = {
  path: 'repair-list',
  loadComponent: () => import('./repair-list').then((m) => m.RepairList),
};

export const repairListRoutes: Routes = [
  repairList,
  {
    path: 'repair-success',
    loadComponent: () => import('./repair-success').then((m) => m.RepairSuccess),
  },
];

/** The area of the bank that has a repair system of its own. */
export const orvbRoutes: Routes = [
  coming('home', 'Orvb报修'),
  coming('menu-group', 'Orvb工单'),
  coming('bxsend-create-fail/list', '补录失败'),
  coming('bxsend-create-fail/mod', '补录失败修改'),
];
