import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { NavController } from '@ionic/angular/nav-controller';
import { businessOutline, peopleOutline, personAddOutline, searchOutline } from 'ionicons/icons';
import { PageRecord } from '../../core/records/page-record';
import { onTopic } from '../../core/records/topics';
import { ContactItem } from '../../shared/cards/contact-item';
import { RowsEnd } from '../../shared/lists/rows-end';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { ContactService } from './contact.service';
import { FriendsChanged, type Friend } from './friend';

/** The user's friends, and the ways to further people. */
@Component({
  selector: 'app-contact',
  imports: [
    ContactItem,
    IonButton,
    IonButtons,
    IonCard,
    IonContent,
    IonIcon,
    IonItemOption,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    IonListHeader,
    PageHeader,
    RecordLoading,
    RowsEnd,
  ],
  template: `
    <ion-header pageTitle="通讯录">
      <ion-buttons slot="end">
        <ion-button aria-label="搜索同事" (click)="open('search')">
          <ion-icon slot="icon-only" [icon]="searchOutline" />
        </ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content>
      <ion-card>
        <div class="tiles ion-padding-top" style="--columns: 3">
          @for (entry of entries; track entry.page) {
            <button (click)="open(entry.page)">
              <ion-icon [icon]="entry.icon" />
              <span>{{ entry.name }}</span>
            </button>
          }
        </div>
      </ion-card>
      <ion-list inset>
        <ion-list-header><ion-label>我的好友</ion-label></ion-list-header>
        @for (friend of contactList.data()?.slice(0, end.reached()); track friend.userId) {
          <ion-item-sliding #row>
            <ion-item
              button
              detail
              [contactName]="friend.friendName"
              [picture]="friend.faceImg"
              (click)="goToDetail(friend)"
            />
            <ion-item-options side="end">
              <ion-item-option (click)="row.close(); goToDetail(friend)">备注</ion-item-option>
            </ion-item-options>
          </ion-item-sliding>
        }
      </ion-list>
      <app-rows-end #end [count]="contactList.data()?.length" />
      <app-record-loading [record]="contactList" />
    </ion-content>
  `,
  // Names without a second line.
  styles: 'ion-item { --min-height: 60px; }',
})
export class ContactHome {
  private readonly contactService = inject(ContactService);
  private readonly nav = inject(NavController);
  protected readonly searchOutline = searchOutline;

  protected readonly entries = [
    { name: '新的好友', icon: personAddOutline, page: 'new-friend' },
    { name: '我的同事', icon: peopleOutline, page: 'colleague' },
    { name: '企业名录', icon: businessOutline, page: 'crop' },
  ];
  protected readonly contactList = new PageRecord((options) =>
    this.contactService.listFriend(options),
  );

  constructor() {
    void this.contactList.open();
    onTopic(FriendsChanged, () => void this.contactList.reload({ needed: true }));
  }

  protected open(page: string): void {
    void this.nav.navigateForward(`/message/contact/${page}`);
  }

  protected goToDetail({ userId: friendId }: Friend): void {
    void this.nav.navigateForward('/message/contact/card-detail', { queryParams: { friendId } });
  }
}
