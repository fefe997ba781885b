import type { Route, Routes } from '@angular/router';
import type { MenuBank } from '../../work/lists/menu-group';
import { CaseService } from '../frame/case.service';
import { RepairService } from '../frame/repair.service';
import { ORVB_CUSTOM_ID, ServiceChannel } from '../frame/service-channel';
import { OrvbCaseService } from './orvb-case.service';
import { OrvbRepairService } from './orvb-repair.service';

const orvb: MenuBank = { serviceId: ServiceChannel.ORVB, customId: ORVB_CUSTOM_ID };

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
  { path: 'home', loadComponent: () => import('./orvb-home').then((m) => m.OrvbHome) },
  {
    path: 'menu-group',
    data: { bank: orvb },
    // Its numbers are those of this bank.
    providers: [
      { provide: RepairService, useExisting: OrvbRepairService },
      { provide: CaseService, useExisting: OrvbCaseService },
    ],
    loadComponent: () => import('../../work/lists/menu-group').then((m) => m.MenuGroup),
  },
  {
    path: 'bxsend-create-fail/list',
    loadComponent: () => import('./failed-send-list').then((m) => m.FailedSendList),
  },
  {
    path: 'bxsend-create-fail/mod',
    loadComponent: () => import('./failed-send-mod').then((m) => m.FailedSendMod),
  },
];
