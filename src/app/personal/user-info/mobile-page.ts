import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { UserService } from '../../core/session/user.service';
import { PageHeader } from '../../shared/pages/page-header';
import { ReadRow } from '../../shared/rows/read-row';

/** The number that belongs to the account. */
@Component({
  selector: 'app-query-mobile',
  imports: [IonButton, IonContent, IonList, PageHeader, ReadRow],
  template: `
    <ion-header pageTitle="绑定手机号" />
    <ion-content>
      <ion-list inset class="form">
        <app-read-row label="绑定的手机号" [value]="user().mobile" />
      </ion-list>
      <div class="actions">
        <ion-button (click)="change()">修改绑定手机号</ion-button>
      </div>
    </ion-content>
  `,
})
export class MobilePage {
  private readonly nav = inject(NavController);
  protected readonly user = inject(UserService).userInfo;

  protected change(): void {
    void this.nav.navigateForward('/my/user-info/update-mobile');
  }
}
