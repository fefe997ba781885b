import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { coming } from '../../shared/coming';
import { accountFieldRoutes } from './account-fields';

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', loadComponent: () => import('./user-info-page').then((m) => m.UserInfoPage) },
      ...accountFieldRoutes,
      {
        path: 'query-big-face-img',
        loadComponent: () => import('./face-page').then((m) => m.FacePage),
      },
      {
        path: 'select-region',
        loadComponent: () => import('./region-page').then((m) => m.RegionPage),
      },
      {
        path: 'query-mobile',
        loadComponent: () => import('./mobile-page').then((m) => m.MobilePage),
      },
      {
        path: 'update-mobile',
        loadComponent: () => import('./new-mobile-page').then((m) => m.NewMobilePage),
      },
      {
        path: 'send-sms',
        loadComponent: () => import('./mobile-code-page').then((m) => m.MobileCodePage),
      },
      {
        path: 'user-address',
        loadComponent: () => import('../address/address-list').then((m) => m.AddressList),
      },
      {
        path: 'user-address-add',
        data: { isNew: true },
        loadComponent: () => import('../address/address-form').then((m) => m.AddressForm),
      },
      {
        path: 'user-address-mod',
        loadComponent: () => import('../address/address-form').then((m) => m.AddressForm),
      },
      coming('list-realname', '实名认证'),
    ]),
  ],
})
export class UserInfoModule {}
