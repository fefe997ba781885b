import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { coming } from '../shared/coming';

@NgModule({
  imports: [RouterModule.forChild([coming('', '更多')])],
})
export class MoreModule {}
