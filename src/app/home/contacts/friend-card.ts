import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { onPageOpen } from '../../core/page-open';
import { Facts } from '../../shared/facts';
import { PageHeader } from '../../shared/page-header';
import { ContactItem } from '../../shared/contact-item';
import { ContactService } from './contact.service';
import type { FriendDetail } from './friend';

@Component({
  selector: 'app-card-detail',
  imports: [ContactItem, Facts, IonButton, IonCard, IonContent, IonList, PageHeader],
  template: `
    <ion-header pageTitle="名片详情" />
    <ion-content>
      <ion-list inset>
        <ion-item
          lines="none"
          [contactName]="detail().nickname"
          [picture]="detail().faceImgBig || detail().faceImg"
        >
          @if (detail().noteName; as noteName) {
            <p>备注：{{ noteName }}</p>
          }
          @if (detail().province || detail().city) {
            <p>地区：{{ detail().province }} {{ detail().city }}</p>
          }
          @if (detail().signature; as signature) {
            <p>个性签名：{{ signature }}</p>
          }
        </ion-item>
        <div class="actions">
          <ion-button [disabled]="!detail().mobile" [href]="'sms:' + detail().mobile">
            发消息
          </ion-button>
        </div>
      </ion-list>
      @if (facts().length) {
        <ion-card><app-facts [rows]="facts()" /></ion-card>
      }
    </ion-content>
  `,
})
export class FriendCard {
  private readonly contactService = inject(ContactService);
  protected readonly detail = signal<FriendDetail>({
    nickname: '',
    noteName: '',
    province: '',
    city: '',
    signature: '',
    mobile: '',
    notes: '',
    sex: '',
    faceImg: '',
    faceImgBig: '',
    labels: '',
  });
  protected readonly facts = computed(() =>
    [
      { label: '分类标签', value: this.detail().labels },
      { label: '电话号码', value: this.detail().mobile },
      { label: '描述', value: this.detail().notes },
    ].filter(({ value }) => value),
  );

  constructor() {
    onPageOpen(({ friendId }) => this.load(friendId));
  }

  private async load(friendId?: string): Promise<void> {
    const reply = await this.contactService.getUserDetail(friendId);
    if (reply?.data) this.detail.set(reply.data);
  }
}
