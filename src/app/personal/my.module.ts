import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { coming } from '../shared/coming';

@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: 'setting',
        loadChildren: () => import('./setting/setting.module').then((m) => m.SettingModule),
      },
      {
        path: 'user-info',
        loadChildren: () => import('./user-info/user-info.module').then((m) => m.UserInfoModule),
      },
      coming('corp', '企业信息'),
    ]),
  ],
})
export class MyModule {}
