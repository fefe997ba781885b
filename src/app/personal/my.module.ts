import { NgModule } from '@angular/core';
import { RouterModule, type Routes } from '@angular/router';
import { signedIn } from '../core/session/signed-in';

const children: Routes = [
  {
    path: 'setting',
    loadChildren: () => import('./setting/setting.module').then((m) => m.SettingModule),
  },
  {
    path: 'user-info',
    loadChildren: () => import('./user-info/user-info.module').then((m) => m.UserInfoModule),
  },
  { path: 'corp', loadChildren: () => import('../corp/corp.module').then((m) => m.CorpModule) },
  {
    path: 'wallet',
    loadChildren: () => import('./wallet/wallet.module').then((m) => m.WalletModule),
  },
];

@NgModule({
  imports: [RouterModule.forChild([{ path: '', canActivateChild: [signedIn], children }])],
})
export class MyModule {}
