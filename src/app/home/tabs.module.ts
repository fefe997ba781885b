import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { ProtocolModule } from '../sign-in/protocol/protocol.module';

@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        loadComponent: () => import('./tabs/tabs-page').then((m) => m.TabsPage),
        children: [
          { path: '', pathMatch: 'full', redirectTo: 'main' },
          { path: 'main', loadComponent: () => import('./tabs/main-page').then((m) => m.MainPage) },
          {
            path: 'wendro',
            loadComponent: () => import('./tabs/wendro-page').then((m) => m.WendroPage),
          },
          {
            path: 'message',
            loadComponent: () => import('./tabs/message-page').then((m) => m.MessagePage),
          },
          { path: 'my', loadComponent: () => import('./tabs/my-page').then((m) => m.MyPage) },
        ],
      },
    ]),
    ProtocolModule,
  ],
})
export class TabsModule {}
