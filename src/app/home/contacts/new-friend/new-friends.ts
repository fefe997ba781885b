import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonNote } from '@ionic/angular/ion-note';
import { NavController } from '@ionic/angular/nav-controller';
import { addOutline } from 'ionicons/icons';
import { once } from '../../../core/pages/once';
import { PageRecord } from '../../../core/records/page-record';
import { publish } from '../../../core/records/topics';
import { ContactItem } from '../../../shared/cards/contact-item';
import { PageHeader } from '../../../shared/pages/page-header';
import { RecordLoading } from '../../../shared/pages/record-loading';
import { ContactService } from '../contact.service';
import { ApplyStatus, FriendsChanged, type NewFriend } from '../friend';
import { FindUser } from './find-user';

/** Who has asked the user for friendship. */
@Component({
  selector: 'app-new-friend',
  imports: [
    ContactItem,
    FindUser,
    IonButton,
    IonButtons,
    IonContent,
    IonIcon,
    IonLabel,
    IonList,
    IonListHeader,
    IonNote,
    PageHeader,
    RecordLoading,
  ],
  template: `
    <ion-header pageTitle="新的好友">
      <ion-buttons slot="end">
        <ion-button aria-label="添加好友" (click)="addFriend()">
          <ion-icon slot="icon-only" [icon]="addOutline" />
        </ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content>
      <app-find-user />
      <ion-list inset>
        <ion-list-header><ion-label>我的好友</ion-label></ion-list-header>
        @for (friend of newFriendList.data(); track friend.userId) {
          <ion-item
            detail="false"
            [attr.button]="friend.status === ApplyStatus.PENDING ? null : true"
            [contactName]="friend.friendName"
            [picture]="friend.faceImg"
            (click)="goToCardDetail(friend)"
          >
            <p>{{ friend.applyNote }}</p>
            @switch (friend.status) {
              @case (ApplyStatus.PENDING) {
                <ion-button
                  slot="end"
                  fill="outline"
                  size="default"
                  [disabled]="acceptApply.busy()"
                  (click)="acceptApply(friend)"
                  >接受</ion-button
                >
              }
              @case (ApplyStatus.ACCEPTED) {
                <ion-note slot="end" color="medium">已接受</ion-note>
              }
            }
          </ion-item>
        }
      </ion-list>
      <app-record-loading [record]="newFriendList" />
    </ion-content>
  `,
  styles: `
    ion-item ion-button {
      min-height: 44px;
    }
  `,
})
export class NewFriends {
  private readonly contactService = inject(ContactService);
  private readonly nav = inject(NavController);
  protected readonly addOutline = addOutline;
  protected readonly ApplyStatus = ApplyStatus;
  protected readonly newFriendList = new PageRecord((options) =>
    this.contactService.listNewFriend(options),
  );

  constructor() {
    void this.newFriendList.open();
  }

  protected readonly acceptApply = once(async ({ userId }: NewFriend) => {
    const isFriend = await this.contactService.handleFriendApply({
      userId,
      checkTime: new Date().toISOString(),
      applyNote: '我通过你了',
      status: `${ApplyStatus.ACCEPTED}`,
    });
    if (!isFriend) return;
    publish(FriendsChanged);
    this.newFriendList.data.update((friends) =>
      friends?.map((one) =>
        one.userId === userId ? { ...one, status: ApplyStatus.ACCEPTED } : one,
      ),
    );
  });

  protected goToCardDetail({ status, userId: friendId }: NewFriend): void {
    if (status === ApplyStatus.PENDING) return;
    void this.nav.navigateForward('/message/contact/card-detail', { queryParams: { friendId } });
  }

  protected addFriend(): void {
    void this.nav.navigateForward('/message/contact/new-friend/add-friend');
  }
}
