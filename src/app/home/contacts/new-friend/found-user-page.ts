import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { MessageService } from '../../../core/pages/message.service';
import { once } from '../../../core/pages/once';
import { onPageOpen } from '../../../core/pages/page-open';
import { ContactItem } from '../../../shared/cards/contact-item';
import { PageHeader } from '../../../shared/pages/page-header';
import { ContactService } from '../contact.service';
import type { FoundUser } from '../friend';

const sexes: Readonly<Record<string, string | undefined>> = { 1: '男', 2: '女' };

const nobody: FoundUser = {
  userId: '',
  nickname: '',
  province: '',
  city: '',
  signature: '',
  sex: '0',
  faceImg: '',
};

/** The user whom a search has found. */
@Component({
  selector: 'colleague',
  imports: [ContactItem, IonButton, IonContent, IonList, PageHeader],
  template: `
    <ion-header pageTitle="查找结果" />
    <ion-content>
      <ion-list inset>
        <ion-item
          lines="none"
          [contactName]="'昵称：' + shortDetail().nickname"
          [picture]="shortDetail().faceImg"
        >
          <p>地区：{{ shortDetail().province }} {{ shortDetail().city }}</p>
          @if (sexes[shortDetail().sex]; as sex) {
            <p>性别：{{ sex }}</p>
          }
          <p>个性签名：{{ shortDetail().signature }}</p>
        </ion-item>
      </ion-list>
      <div class="actions">
        <ion-button
          [disabled]="!shortDetail().userId || friendApply.busy()"
          (click)="friendApply()"
        >
          加好友
        </ion-button>
      </div>
    </ion-content>
  `,
})
export class FoundUserPage {
  private readonly contactService = inject(ContactService);
  private readonly messages = inject(MessageService);
  protected readonly sexes = sexes;
  protected readonly shortDetail = signal(nobody);

  constructor() {
    onPageOpen(({ detail }) => this.shortDetail.set(readUser(detail)));
  }

  protected readonly friendApply = once(async () => {
    const reply = await this.contactService.friendApply({ friendId: this.shortDetail().userId });
    if (reply) await this.messages.presentToast(reply.msg);
  });
}

/** Nobody when the address holds no record. */
function readUser(detail = ''): FoundUser {
  try {
    return { ...nobody, ...(JSON.parse(detail) as FoundUser) };
  } catch {
    return nobody;
  }
}
