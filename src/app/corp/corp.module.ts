import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', loadComponent: () => import('./corp-list').then((m) => m.CorpList) },
      {
        path: 'registry',
        loadComponent: () => import('./register-corp').then((m) => m.RegisterCorp),
      },
      { path: 'corp-info', loadComponent: () => import('./corp-info').then((m) => m.CorpInfo) },
      { path: 'edit-corp', loadComponent: () => import('./edit-corp').then((m) => m.EditCorp) },
      { path: 'verify', loadComponent: () => import('./verify').then((m) => m.Verify) },
      { path: 'join-corp', loadComponent: () => import('./join-corp').then((m) => m.JoinCorp) },
      { path: 'join-apply', loadComponent: () => import('./join-apply').then((m) => m.JoinApply) },
      { path: 'add-admin', loadComponent: () => import('./add-admin').then((m) => m.AddAdmin) },
      {
        path: 'choose-admin',
        loadComponent: () => import('./choose-admin').then((m) => m.ChooseAdmin),
      },
      {
        path: 'change-password',
        loadComponent: () => import('./change-password').then((m) => m.ChangePassword),
      },
    ]),
  ],
})
export class CorpModule {}
