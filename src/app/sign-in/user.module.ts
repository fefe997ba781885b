import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', pathMatch: 'full', redirectTo: 'sms-login' },
      { path: 'login', loadComponent: () => import('./login-page').then((m) => m.LoginPage) },
      {
        path: 'sms-login',
        loadComponent: () => import('./sms-login-page').then((m) => m.SmsLoginPage),
      },
      {
        path: 'register',
        loadComponent: () => import('./register-page').then((m) => m.RegisterPage),
      },
      { path: 'forget', loadComponent: () => import('./forget-page').then((m) => m.ForgetPage) },
    ]),
  ],
})
export class UserModule {}
