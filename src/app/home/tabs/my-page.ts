import { Component, inject } from '@angular/core';
import { IonAvatar } from '@ionic/angular/ion-avatar';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { businessOutline, informationCircleOutline, settingsOutline } from 'ionicons/icons';
import { UserService } from '../../core/session/user.service';

/** The signed-in user, and the ways into his account. */
@Component({
  selector: 'app-my',
  imports: [IonAvatar, IonBadge, IonContent, IonIcon, IonItem, IonLabel, IonList],
  template: `
    <ion-content>
      <img class="top" src="assets/icon/my/my-background.svg" alt="" />
      <ion-list inset class="user">
        <ion-item button detail (click)="open('/my/user-info')">
          <ion-avatar slot="start">
            @if (user().faceImgUrl; as face) {
              <img [src]="face" alt="" />
            }
          </ion-avatar>
          <ion-label>
            <h2>{{ user().nickname }}</h2>
            @if (user().isUserReal) {
              <ion-badge class="state">已实名</ion-badge>
            } @else {
              <ion-badge class="state state-flag">未实名</ion-badge>
            }
          </ion-label>
        </ion-item>
      </ion-list>
      @for (group of groups; track $index) {
        <ion-list inset>
          @for (entry of group; track entry.name) {
            <ion-item button detail (click)="open(entry.page)">
              <ion-icon slot="start" color="primary" [icon]="entry.icon" />
              <ion-label>{{ entry.name }}</ion-label>
            </ion-item>
          }
        </ion-list>
      }
    </ion-content>
  `,
  styles: `
    .top {
      width: 100%;
      height: 160px;
      object-fit: cover;
    }

    ion-list.user.list-inset {
      position: relative;
      margin-top: -52px;
    }

    .user ion-avatar {
      width: 64px;
      height: 64px;
      margin-block: 14px;
    }

    .user h2 {
      margin-bottom: var(--space-2);
      font-size: var(--text-xl);
    }
  `,
})
export class MyPage {
  private readonly nav = inject(NavController);
  protected readonly user = inject(UserService).userInfo;

  protected readonly groups = [
    [{ name: '企业', icon: businessOutline, page: '/my/corp' }],
    [
      { name: '设置', icon: settingsOutline, page: '/my/setting' },
      { name: '关于', icon: informationCircleOutline, page: '/my/setting/about' },
    ],
  ];

  protected open(page: string): void {
    void this.nav.navigateForward(page);
  }
}
