import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { coming } from '../shared/coming';

@NgModule({
  imports: [
    RouterModule.forChild([
      coming('device-info', '设备查询'),
      coming('device-detail', '设备详情'),
      coming('device-branch', '设备网点'),
    ]),
  ],
})
export class DeviceModule {}
