import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', loadComponent: () => import('./wallet-page').then((m) => m.WalletPage) },
      {
        path: 'wallet-detail',
        loadComponent: () => import('./wallet-detail').then((m) => m.WalletDetail),
      },
    ]),
  ],
})
export class WalletModule {}
