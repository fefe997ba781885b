import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { developersOnly } from './developer';

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', loadComponent: () => import('./setting-page').then((m) => m.SettingPage) },
      {
        path: 'change-password',
        loadComponent: () => import('./password-page').then((m) => m.PasswordPage),
      },
      {
        path: 'notification',
        loadComponent: () => import('./notification-page').then((m) => m.NotificationPage),
      },
      { path: 'about', loadComponent: () => import('./about-page').then((m) => m.AboutPage) },
      {
        path: 'develop',
        canActivate: [developersOnly],
        loadComponent: () => import('./develop-page').then((m) => m.DevelopPage),
      },
    ]),
  ],
})
export class SettingModule {}
