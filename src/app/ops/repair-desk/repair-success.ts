import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { onPageOpen, type PageQuery } from '../../core/pages/page-open';
import { PageHeader } from '../../shared/pages/page-header';
import { Result, type ResultInfo } from '../../shared/pages/result';
import { channelOf } from './repair-channels';
import { successOf } from './repair-steps';

/** Ends a step of a repair request. */
@Component({
  selector: 'app-repair-success',
  imports: [IonButton, IonContent, IonFooter, IonToolbar, PageHeader, Result],
  template: `
    <ion-header [pageTitle]="successInfo().title" />
    <ion-content><app-result [info]="successInfo()" /></ion-content>
    <ion-footer>
      <ion-toolbar>
        <div class="actions"><ion-button (click)="viewRepair()">查看报修单</ion-button></div>
      </ion-toolbar>
    </ion-footer>
  `,
})
export class RepairSuccess {
  private readonly nav = inject(NavController);
  private readonly opened = signal<PageQuery>({});

  protected readonly successInfo = computed((): ResultInfo => {
    const { type = '' } = this.opened();
    const title = successOf(type);
    const image = type === 'add' ? 'add-work-success' : 'work-success';
    return { title, note: `${title}～`, image, width: 113, height: 170 };
  });

  constructor() {
    onPageOpen((query) => this.opened.set(query));
  }

  protected viewRepair(): void {
    const { repairId, serviceId } = this.opened();
    const page = channelOf(serviceId)?.repairView;
    if (!page) return;
    const queryParams = { repairId, serviceId };
    void this.nav.navigateForward(page, { queryParams, replaceUrl: true });
  }
}
