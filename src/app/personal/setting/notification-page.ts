import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { PageHeader } from '../../shared/pages/page-header';

/** Switches that don't act on anything yet. */
@Component({
  selector: 'app-setting-notification',
  imports: [IonContent, IonItem, IonList, IonToggle, PageHeader],
  template: `
    <ion-header pageTitle="新消息通知" />
    <ion-content>
      <ion-list inset>
        @for (name of ['新消息通知', '声音', '震动']; track name) {
          <ion-item>
            <ion-toggle>{{ name }}</ion-toggle>
          </ion-item>
        }
      </ion-list>
    </ion-content>
  `,
})
export class NotificationPage {}
