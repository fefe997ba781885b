import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageHeader } from '../../../shared/pages/page-header';
import { FindUser } from './find-user';

@Component({
  selector: 'add-friend',
  imports: [FindUser, IonContent, PageHeader],
  template: `
    <ion-header pageTitle="添加好友" />
    <ion-content><app-find-user /></ion-content>
  `,
})
export class AddFriend {}
