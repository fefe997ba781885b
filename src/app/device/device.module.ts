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
      // The pickers are pages of their own, too.
      {
        path: 'select-custom',
        loadComponent: () => import('./pickers/select-custom').then((m) => m.SelectCustom),
      },
      {
        path: 'select-branch',
        loadComponent: () => import('./pickers/select-branch').then((m) => m.SelectBranch),
      },
      {
        path: 'select-brand',
        loadComponent: () => import('./pickers/select-brand').then((m) => m.SelectBrand),
      },
      {
        path: 'select-class',
        loadComponent: () => import('./pickers/select-class').then((m) => m.SelectClass),
      },
      {
        path: 'select-model',
        loadComponent: () => import('./pickers/select-model').then((m) => m.SelectModel),
      },
    ]),
  ],
})
export class DeviceArchiveModule {}
