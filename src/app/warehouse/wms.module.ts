import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { coming } from '../shared/coming';
import { workListRoutes } from '../work/lists/work-list.routes';

@NgModule({
  imports: [
    RouterModule.forChild([
      ...workListRoutes,
      coming('ware-apply-list', '物料申请列表'),
      coming('ware-apply-add', '新建物料申请'),
    ]),
  ],
})
export class WmsModule {}
