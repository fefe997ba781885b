import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', loadComponent: () => import('./more/more-page').then((m) => m.MorePage) },
      {
        path: 'user-list',
        loadComponent: () => import('./more/user-list').then((m) => m.UserList),
      },
      {
        path: 'pos-track',
        loadComponent: () => import('./track/track-page').then((m) => m.TrackPage),
      },
    ]),
  ],
})
export class MoreModule {}
