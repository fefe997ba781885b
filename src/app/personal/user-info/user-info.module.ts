import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { coming } from '../../shared/coming';
import { accountFieldRoutes } from './account-fields';

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', loadComponent: () => import('./user-info-page').then((m) => m.UserInfoPage) },
      ...accountFieldRoutes,
      coming('select-region', '选择地区'),
      coming('user-address', '我的地址'),
      coming('query-mobile', '绑定手机号'),
      coming('query-big-face-img', '个人头像'),
    ]),
  ],
})
export class UserInfoModule {}
