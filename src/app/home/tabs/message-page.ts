import { Component, inject } from '@angular/core';
import { IonAvatar } from '@ionic/angular/ion-avatar';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonNote } from '@ionic/angular/ion-note';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { peopleOutline } from 'ionicons/icons';
import { MessageDataService } from '../../core/inbox/message-data.service';
import { MessageApp, type PushMessage } from '../../core/inbox/push-message';
import type { Indicator } from '../../core/records/paged-list';
import { RelativeDatePipe } from '../../core/texts/relative-date-pipe';
import { NativeService } from '../../platform/native.service';

/** The newest message of each app, and how many of its messages are unread. */
@Component({
  selector: 'app-message',
  imports: [
    IonAvatar,
    IonBadge,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonItemOption,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    IonNote,
    IonRefresher,
    IonRefresherContent,
    IonTitle,
    IonToolbar,
    RelativeDatePipe,
  ],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-title>消息</ion-title>
        <ion-buttons slot="end">
          <ion-button aria-label="通讯录" (click)="openContacts()">
            <ion-icon slot="icon-only" [icon]="peopleOutline" />
          </ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <ion-refresher slot="fixed" (ionRefresh)="doRefresh($event)">
        <ion-refresher-content />
      </ion-refresher>
      <ion-list inset>
        @for (message of latestList(); track message.appid) {
          <ion-item-sliding>
            <ion-item button detail="false" (click)="goToDetail(message)">
              <div slot="start" class="app">
                <ion-avatar><img src="assets/icon/message/wendro.svg" alt="" /></ion-avatar>
                @if (unReadMap()[message.appid]; as unread) {
                  <ion-badge>{{ unread }}</ion-badge>
                }
              </div>
              <ion-label>
                <h2>{{ appMap[message.appid] }}</h2>
                <p>{{ message.title }}</p>
              </ion-label>
              <ion-note slot="end" color="medium">{{ message.sendtime | relativeDate }}</ion-note>
            </ion-item>
            <ion-item-options side="end">
              <ion-item-option color="danger" (click)="deleteMessage(message)">
                删除
              </ion-item-option>
            </ion-item-options>
          </ion-item-sliding>
        }
      </ion-list>
    </ion-content>
  `,
  styles: `
    .app {
      position: relative;
      margin-block: 10px;
    }

    ion-avatar {
      width: 50px;
      height: 50px;
    }

    .app ion-badge {
      position: absolute;
      top: -2px;
      inset-inline-end: -6px;
    }

    /* The one text that may be cut: it stands whole in the message. */
    p {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }

    ion-note {
      align-self: flex-start;
    }
  `,
})
export class MessagePage {
  private readonly messageData = inject(MessageDataService);
  private readonly nav = inject(NavController);
  protected readonly peopleOutline = peopleOutline;
  protected readonly appMap = MessageApp;
  protected readonly latestList = this.messageData.latestList$;
  protected readonly unReadMap = this.messageData.unReadMsgMap$;

  constructor() {
    if (inject(NativeService).isMobile()) {
      void this.messageData.getLatestMessageList();
      void this.messageData.getUnReadMsgMap();
    } else {
      console.log('非mobile app,无法从数据库获取消息');
    }
  }

  protected doRefresh(pull: Indicator): void {
    void this.messageData.pullUnSendMsg();
    void this.messageData.getLatestMessageList();
    void pull.target.complete();
  }

  protected goToDetail({ appid }: PushMessage): void {
    const unread = this.unReadMap()[appid];
    if (unread) {
      this.unReadMap.update((counts) => ({ ...counts, [appid]: 0 }));
      this.messageData.messageCountChange(-unread);
    }
    void this.nav.navigateForward('/message/reminder', {
      queryParams: { appId: appid, appName: MessageApp[appid] },
    });
  }

  protected deleteMessage({ appid }: PushMessage): void {
    void this.messageData.deleteMessage(appid);
  }

  protected openContacts(): void {
    void this.nav.navigateForward('/message/contact');
  }
}
