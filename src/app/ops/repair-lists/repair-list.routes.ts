import type { Route, Routes } from '@angular/router';
import { coming } from '../../shared/coming';

export const repairList: Route = coming('repair-list', 'ATM报修单');

export const repairListRoutes: Routes = [repairList, coming('repair-success', '处理结果')];

/** The area of the bank that has a repair system of its own. */
export const orvbRoutes: Routes = [
  coming('home', 'Orvb报修'),
  coming('menu-group', 'Orvb工单'),
  coming('bxsend-create-fail/list', '补录失败'),
  coming('bxsend-create-fail/mod', '补录失败修改'),
];
