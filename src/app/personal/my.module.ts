import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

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
      {
        path: 'wallet',
        loadChildren: () => import('./wallet/wallet.module').then((m) => m.WalletModule),
      },
      { path: 'corp', loadChildren: () => import('../corp/corp.module').then((m) => m.CorpModule) },
    ]),
  ],
})
export class MyModule {}
