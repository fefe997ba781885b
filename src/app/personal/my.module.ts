import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { coming } from '../shared/coming';

@NgModule({
  imports: [
    RouterModule.forChild([
      coming('user-info', '个人信息'),
      coming('corp', '企业信息'),
      coming('setting', '设置'),
      coming('setting/about', '关于'),
    ]),
  ],
})
export class MyModule {}
