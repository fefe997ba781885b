import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { locationOutline } from 'ionicons/icons';
import { onPageOpen, type PageQuery } from '../../../core/page-open';
import { PageHeader } from '../../../shared/page-header';
import { PagedContent } from '../../../shared/paged-content';
import { QuickSearch } from '../../../shared/quick-search';
import { BranchCards } from './branch-cards';
import { BranchDirectory, type ServiceBranchInfo } from './branch-directory';

/** A service company chooses which of its branches gets an order. */
@Component({
  selector: 'app-wendro-work-accept',
  imports: [BranchCards, IonButton, IonButtons, IonIcon, PagedContent, PageHeader, QuickSearch],
  template: `
    <ion-header pageTitle="选择服务网点">
      <ion-buttons slot="end">
        <ion-button aria-label="选择网点区域" (click)="getLocation()">
          <ion-icon slot="icon-only" [icon]="locationOutline" />
        </ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content [pagedList]="serviceBranchList">
      <app-quick-search
        hint="可根据 网点名称/联系人/联系电话/详细地址 搜索哦~"
        (searched)="serviceBranchList.search($event)"
      />
      <app-branch-cards [directory]="serviceBranchList" (pick)="toBranchDetail($event)" />
    </ion-content>
  `,
})
export class WorkAccept {
  private readonly nav = inject(NavController);
  private opened: PageQuery = {};
  protected readonly serviceBranchList = new BranchDirectory(() => ({
    serviceCorp: this.opened['serviceCorp'],
  }));
  protected readonly locationOutline = locationOutline;

  constructor() {
    onPageOpen((query) => {
      this.opened = query;
      void this.serviceBranchList.locationServiceBranchList();
    });
  }

  protected getLocation(): Promise<void> {
    return this.serviceBranchList.chooseArea('locate');
  }

  protected toBranchDetail({ branchId }: ServiceBranchInfo): void {
    const queryParams = { ...this.opened, branchId };
    void this.nav.navigateForward('/wendro/handle/branch-detail', { queryParams });
  }
}
