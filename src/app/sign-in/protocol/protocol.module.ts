import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: 'confirm', loadComponent: () => import('./confirm-page').then((m) => m.ConfirmPage) },
      {
        path: 'protocolAndPrivacy',
        loadComponent: () => import('./privacy-page').then((m) => m.PrivacyPage),
      },
    ]),
  ],
})
export class ProtocolModule {}
