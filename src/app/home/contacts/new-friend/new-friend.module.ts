import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', loadComponent: () => import('./new-friends').then((m) => m.NewFriends) },
      { path: 'add-friend', loadComponent: () => import('./add-friend').then((m) => m.AddFriend) },
      {
        path: 'short-detail',
        loadComponent: () => import('./found-user-page').then((m) => m.FoundUserPage),
      },
    ]),
  ],
})
export class NewFriendModule {}
