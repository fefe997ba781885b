import type { Routes } from '@angular/router';
import { coming } from '../../shared/coming';

export const atmDeviceRoutes: Routes = [
  coming('device-query', '设备查询条件'),
  coming('device-list', '设备信息'),
  coming('device-detail', '设备详情'),
  coming('device-archive', '设备档案'),
  coming('install-record', '安装记录'),
  coming('update-record', '升级记录'),
  coming('recent-case', '最近CASE情况'),
  coming('recent-partreplace', '最近更换备件情况'),
  coming('view-part-replace', '备件更换详情'),
  coming('maintain-pm', '维护PM记录'),
  coming('maintain-detail', '查看维护明细'),
  coming('pm-detail', '查看PM明细'),
];
