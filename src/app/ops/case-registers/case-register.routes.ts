import type { Routes } from '@angular/router';
import { coming } from '../../shared/coming';

export const caseRegisterRoutes: Routes = [
  coming('kl-part/list', '备件更换'),
  coming('kl-part/add', '添加备件更换'),
  coming('kl-part/mod', '修改备件更换'),
  coming('kl-part/list-view', '备件更换'),
  coming('orvb-media/list', 'Orvb介质交接'),
  coming('orvb-media/add', '添加介质交接'),
  coming('orvb-media/mod', '修改介质交接'),
  coming('orvb-media/list-view', 'Orvb介质交接'),
  coming('orvb-part/list', 'Orvb维修登记'),
  coming('orvb-part/add', '添加维修登记'),
  coming('orvb-part/mod', '修改维修登记'),
  coming('orvb-part/list-view', 'Orvb维修登记'),
];
