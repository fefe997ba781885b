import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { addCircleOutline } from 'ionicons/icons';
import { PageHeader } from '../../shared/pages/page-header';

@Component({
  selector: 'labels',
  imports: [IonContent, IonIcon, IonItem, IonLabel, IonList, PageHeader],
  template: `
    <ion-header pageTitle="分类标签" />
    <ion-content>
      <ion-list inset>
        <ion-item button detail (click)="addLabel()">
          <ion-icon slot="start" color="primary" [icon]="addCircleOutline" />
          <ion-label>新建标签</ion-label>
        </ion-item>
      </ion-list>
    </ion-content>
  `,
})
export class Labels {
  private readonly nav = inject(NavController);
  protected readonly addCircleOutline = addCircleOutline;

  protected addLabel(): void {
    void this.nav.navigateForward('/message/contact/add-label');
  }
}
