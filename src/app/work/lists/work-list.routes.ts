import type { Routes } from '@angular/router';

const loadComponent = () => import('./work-list').then((m) => m.WorkList);

/** The list of a key, and that of one device; they stand below the warehouse's address too. */
export const workListRoutes: Routes = [
  { path: '', loadComponent },
  { path: 'device', loadComponent },
];
