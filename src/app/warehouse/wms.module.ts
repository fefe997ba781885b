import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { coming } from '../shared/coming';

@NgModule({
  imports: [RouterModule.forChild([coming('ware-apply-list', '物料申请列表')])],
})
export class WmsModule {}
