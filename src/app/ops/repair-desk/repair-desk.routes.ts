import type { Routes } from '@angular/router';

export const repairDeskRoutes: Routes = [
  // One page for each channel.
  ...['repair-view/orvb', 'repair-view/vrl'].map((path) => ({
    path,
    loadComponent: () => import('./repair-view').then((m) => m.RepairView),
  })),
  {
    path: 'work-associate',
    loadComponent: () => import('./work-associate').then((m) => m.WorkAssociate),
  },
  {
    path: 'turn-handle',
    loadComponent: () => import('./turn-handle').then((m) => m.TurnHandle),
  },
  {
    path: 'return-handle',
    loadComponent: () => import('./return-handle').then((m) => m.ReturnHandle),
  },
  {
    path: 'remote-handle',
    loadComponent: () => import('./remote-handle').then((m) => m.RemoteHandle),
  },
  {
    path: 'repair-success',
    loadComponent: () => import('./repair-success').then((m) => m.RepairSuccess),
  },
];
