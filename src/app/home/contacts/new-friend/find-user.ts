import { Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { NavController } from '@ionic/angular/nav-controller';
import { whileHere } from '../../../core/pages/leave-page';
import { MessageService } from '../../../core/pages/message.service';
import { once } from '../../../core/pages/once';
import { Typing } from '../../../shared/forms/typing';
import { ContactService } from '../contact.service';

/** Finds the user of a mobile number: `<app-find-user />` */
@Component({
  selector: 'app-find-user',
  imports: [IonItem, IonLabel, IonList, IonSearchbar, Typing],
  template: `
    <ion-searchbar
      inputmode="tel"
      placeholder="输入手机号"
      takes="number"
      (ionInput)="mobile.set($event.detail.value ?? '')"
    />
    @if (mobile()) {
      <ion-list inset>
        <ion-item button detail (click)="searchFriend()">
          <ion-label>找人：{{ mobile() }}</ion-label>
        </ion-item>
      </ion-list>
    }
  `,
})
export class FindUser {
  private readonly contactService = inject(ContactService);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  protected readonly mobile = signal('');

  protected readonly searchFriend = once(async () => {
    const reply = await whileHere(this.router, this.contactService.searchFriend(this.mobile()));
    if (!reply) return;
    if (!reply.data) return this.messages.presentToast('没有找到该用户！');
    await this.nav.navigateForward('/message/contact/new-friend/short-detail', {
      queryParams: { detail: JSON.stringify(reply.data) },
    });
  });
}
