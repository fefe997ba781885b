import type { Route, Routes } from '@angular/router';
import type { OrderStepName } from './order-steps';

function orderStep(path: string, step: OrderStepName): Route {
  return {
    path,
    data: { step },
    loadComponent: () => import('./order-step').then((m) => m.OrderStep),
  };
}

export const repairWorkRoutes: Routes = [
  // One page for each channel.
  ...['work-view/orvb', 'work-view/vrl'].map((path) => ({
    path,
    loadComponent: () => import('./work-view').then((m) => m.WorkView),
  })),
  { path: 'work-add', loadComponent: () => import('./work-add').then((m) => m.WorkAdd) },
  { path: 'work-accept', loadComponent: () => import('./work-accept').then((m) => m.WorkAccept) },
  orderStep('work-cancel', 'cancel'),
  orderStep('work-refuse', 'refuse'),
  orderStep('return-manager', 'returnManager'),
  orderStep('work-booking', 'book'),
  orderStep('work-rebooking', 'rebook'),
];
