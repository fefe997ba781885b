import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { coming } from '../shared/coming';

@NgModule({
  imports: [
    RouterModule.forChild([
      coming('work/repair-list', 'ATM报修单'),
      coming('work/case-list', 'CASE列表'),
      coming('work/case-add', '新建CASE'),
      coming('work/case-not-audit-list', '已关闭未审核CASE'),
      coming('work/case-pic/list', 'CASE照片上传'),
      coming('orvb/home', 'Orvb报修'),
      coming('device/device-query', 'ATM查询'),
    ]),
  ],
})
export class KlModule {}
