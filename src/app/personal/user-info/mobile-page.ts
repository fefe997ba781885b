import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { UserService } from '../../core/session/user.service';
import { Facts } from '../../shared/cards/facts';
import { PageHeader } from '../../shared/pages/page-header';

/** The number that belongs to the account. */
@Component({
  selector: 'app-query-mobile',
  imports: [Facts, IonButton, IonCard, IonContent, PageHeader],
  template: `
    <ion-header pageTitle="绑定手机号" />
    <ion-content>
      <ion-card>
        <app-facts [rows]="[{ label: '绑定的手机号', value: user().mobile }]" />
      </ion-card>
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
