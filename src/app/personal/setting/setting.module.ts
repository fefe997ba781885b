import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { coming } from '../../shared/coming';

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', loadComponent: () => import('./setting-page').then((m) => m.SettingPage) },
      coming('change-password', '修改密码'),
      coming('notification', '新消息通知'),
      coming('about', '关于'),
      coming('develop', '开发者测试'),
    ]),
  ],
})
export class SettingModule {}
