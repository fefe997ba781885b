import type { Routes } from '@angular/router';
import { maySupplement } from '../create/may-add-work';

/** The forms that finish an order: they stand below `finish`, and below the order's own page. */
export const finishRoutes: Routes = [
  {
    path: 'to-locale-finish',
    loadComponent: () => import('./finish-page').then((m) => m.FinishPage),
  },
  {
    path: 'to-remote-finish',
    loadComponent: () => import('../finish-other/remote-finish').then((m) => m.RemoteFinish),
  },
  {
    path: 'supplement',
    canActivate: [maySupplement],
    data: { choosesDemander: true, isSupplement: true },
    loadComponent: () => import('../create/request-page').then((m) => m.RequestPage),
  },
  {
    path: 'edit-locale-finish',
    data: { isEdit: true },
    loadComponent: () => import('./finish-page').then((m) => m.FinishPage),
  },
  {
    path: 'supplement-files',
    loadComponent: () => import('../finish-other/supplement-files').then((m) => m.SupplementFiles),
  },
  {
    path: 'edit-work-fee',
    loadComponent: () => import('../parts-fees/edit-work-fee').then((m) => m.EditWorkFee),
  },
];
