import type { ResolveFn, Route, Routes } from '@angular/router';

function list(path: string, list: ResolveFn<object>): Route {
  return {
    path,
    resolve: { list },
    loadComponent: () => import('./list-page').then((m) => m.ListPage),
  };
}

function record(path: string, record: ResolveFn<object>): Route {
  return {
    path,
    resolve: { record },
    loadComponent: () => import('./record-page').then((m) => m.RecordPage),
  };
}

export const atmDeviceRoutes: Routes = [
  {
    path: 'device-query',
    loadComponent: () => import('./atm-device-query').then((m) => m.AtmDeviceQuery),
  },
  list('device-list', () => import('./lists').then((m) => m.devices)),
  {
    path: 'device-detail',
    loadComponent: () => import('./atm-device-detail').then((m) => m.AtmDeviceDetailPage),
  },
  record('device-archive', () => import('./records').then((m) => m.archive)),
  list('install-record', () => import('./lists').then((m) => m.installRecords)),
  list('update-record', () => import('./lists').then((m) => m.updateRecords)),
  list('recent-case', () => import('./lists').then((m) => m.recentCases)),
  list('recent-partreplace', () => import('./lists').then((m) => m.recentPartReplaces)),
  record('view-part-replace', () => import('./records').then((m) => m.partReplace)),
  list('maintain-pm', () => import('./lists').then((m) => m.maintainPm)),
  record('maintain-detail', () => import('./records').then((m) => m.maintenance)),
  record('pm-detail', () => import('./records').then((m) => m.pm)),
];
