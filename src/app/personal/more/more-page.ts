import { Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { businessOutline, duplicateOutline, hardwareChipOutline } from 'ionicons/icons';
import { Access } from '../../core/session/access';
import { WendroRight } from '../../core/session/right-codes';
import { PageHeader } from '../../shared/pages/page-header';

/** What the home's menu has no room for. */
@Component({
  selector: 'app-more-page',
  imports: [IonContent, IonIcon, IonItem, IonLabel, IonList, PageHeader],
  template: `
    <ion-header pageTitle="查看更多" />
    <ion-content>
      <ion-list inset>
        @for (entry of entries(); track entry.name) {
          <ion-item button detail (click)="open(entry.page)">
            <ion-icon slot="start" color="primary" [icon]="entry.icon" />
            <ion-label>{{ entry.name }}</ion-label>
          </ion-item>
        }
      </ion-list>
    </ion-content>
  `,
})
export class MorePage {
  private readonly access = inject(Access);
  private readonly nav = inject(NavController);

  protected readonly entries = computed(() =>
    [
      { name: '设备网点', icon: businessOutline, page: '/device/device-branch' },
      {
        name: '补建工单',
        icon: duplicateOutline,
        page: '/wendro/finish/supplement',
        right: WendroRight.WORK_SUPPLEMENT,
      },
      {
        name: 'ATM设备查询',
        icon: hardwareChipOutline,
        page: '/kl/device/device-query',
        right: WendroRight.IS_KL_INTEGRATING,
      },
    ].filter(({ right }) => !right || this.access.can(right)),
  );

  protected open(page: string): void {
    void this.nav.navigateForward(page);
  }
}
