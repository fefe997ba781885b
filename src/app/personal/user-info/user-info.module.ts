import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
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
      {
        path: 'show-qr-code',
        loadComponent: () => import('./qr-card-page').then((m) => m.QrCardPage),
      },
      {
        path: 'list-realname',
        loadComponent: () => import('../real-name/real-name-list').then((m) => m.RealNameList),
      },
      {
        path: 'show-realname',
        loadComponent: () => import('../real-name/real-name-page').then((m) => m.RealNamePage),
      },
      {
        path: 'certify-idcard',
        loadComponent: () => import('../real-name/certify-page').then((m) => m.CertifyPage),
      },
      {
        path: 'query-pos-track',
        loadComponent: () => import('../track/track-query').then((m) => m.TrackQueryPage),
      },
      {
        path: 'list-pos-track',
        loadComponent: () => import('../track/track-page').then((m) => m.TrackPage),
      },
    ]),
  ],
})
export class UserInfoModule {}
