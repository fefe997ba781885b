import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { onPageOpen } from '../../core/pages/page-open';
import { PageRecord } from '../../core/records/page-record';
import { ContactItem } from '../../shared/cards/contact-item';
import { type Fact, Facts } from '../../shared/cards/facts';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { ContactService } from './contact.service';

@Component({
  selector: 'app-card-detail',
  imports: [ContactItem, Facts, IonButton, IonCard, IonContent, IonList, PageHeader, RecordLoading],
  template: `
    <ion-header pageTitle="名片详情" />
    <ion-content>
      @if (friend.data(); as detail) {
        <ion-list inset>
          <ion-item
            lines="none"
            [contactName]="detail.nickname"
            [picture]="detail.faceImgBig || detail.faceImg"
          >
            <p>备注：{{ detail.noteName }}</p>
            <p>地区：{{ detail.province }} {{ detail.city }}</p>
            <p>个性签名：{{ detail.signature }}</p>
          </ion-item>
          <div role="listitem" class="actions">
            <ion-button [disabled]="!detail.mobile" [href]="'sms:' + detail.mobile">
              发消息
            </ion-button>
          </div>
        </ion-list>
        <ion-card><app-facts [rows]="facts()" /></ion-card>
      }
      <app-record-loading [record]="friend" />
    </ion-content>
  `,
  styles: '.actions { padding-inline: var(--space-4); }',
})
export class FriendCard {
  private readonly contactService = inject(ContactService);
  private friendId?: string;
  protected readonly friend = new PageRecord((options) =>
    this.contactService.getUserDetail(this.friendId, options),
  );
  protected readonly facts = computed((): Fact[] => {
    const detail = this.friend.data();
    return [
      { label: '分类标签', value: detail?.labels },
      { label: '电话号码', value: detail?.mobile },
      { label: '描述', value: detail?.notes },
      // The server knows of none yet.
      { label: '附加照片' },
    ];
  });

  constructor() {
    onPageOpen(({ friendId }) => {
      this.friendId = friendId;
      void this.friend.open();
    });
  }
}
