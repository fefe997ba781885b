import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', loadComponent: () => import('./contact-home').then((m) => m.ContactHome) },
      {
        path: 'new-friend',
        loadChildren: () => import('./new-friend/new-friend.module').then((m) => m.NewFriendModule),
      },
      { path: 'colleague', loadComponent: () => import('./colleagues').then((m) => m.Colleagues) },
      {
        path: 'card-detail',
        loadComponent: () => import('./friend-card').then((m) => m.FriendCard),
      },
      {
        path: 'search',
        loadComponent: () => import('./colleague-search').then((m) => m.ColleagueSearch),
      },
      { path: 'labels', loadComponent: () => import('./labels').then((m) => m.Labels) },
      { path: 'add-label', loadComponent: () => import('./add-label').then((m) => m.AddLabel) },
      { path: 'crop', loadComponent: () => import('./corps').then((m) => m.Corps) },
      {
        path: 'contact-detail',
        loadComponent: () => import('./corp-card').then((m) => m.CorpCard),
      },
    ]),
  ],
})
export class ContactModule {}
