import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { signedIn } from '../../core/session/signed-in';

@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: 'reminder',
        // The phone keeps the messages after the session has ended.
        canActivate: [signedIn],
        loadComponent: () => import('./reminder-page').then((m) => m.ReminderPage),
      },
      {
        path: 'contact',
        canActivate: [signedIn],
        loadChildren: () => import('../contacts/contact.module').then((m) => m.ContactModule),
      },
    ]),
  ],
})
export class MessageModule {}
