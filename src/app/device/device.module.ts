import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: 'device-info',
        loadComponent: () => import('./device-info-filter').then((m) => m.DeviceInfoFilter),
      },
      {
        path: 'device-list',
        loadComponent: () => import('./device-info-list').then((m) => m.DeviceInfoList),
      },
      {
        path: 'device-detail',
        loadComponent: () => import('./device-info-detail').then((m) => m.DeviceInfoDetail),
      },
      {
        path: 'device-branch',
        loadComponent: () => import('./device-branch').then((m) => m.DeviceBranchTree),
      },
      {
        path: 'branch-detail',
        loadComponent: () => import('./device-branch-detail').then((m) => m.DeviceBranchDetail),
      },
    ]),
  ],
})
export class DeviceArchiveModule {}
