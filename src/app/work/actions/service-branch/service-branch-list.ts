import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { locationOutline } from 'ionicons/icons';
import { PageHeader } from '../../../shared/page-header';
import { PagedContent } from '../../../shared/paged-content';
import { QuickSearch } from '../../../shared/quick-search';
import { BranchCards } from '../handle/branch-cards';
import { BranchDirectory, type ServiceBranchInfo } from '../handle/branch-directory';

/** Where the service companies' branches are, for everybody to look up. */
@Component({
  selector: 'app-wendro-service-branch-list',
  imports: [BranchCards, IonButton, IonButtons, IonIcon, PagedContent, PageHeader, QuickSearch],
  template: `
    <ion-header pageTitle="服务网点">
      <ion-buttons slot="end">
        <ion-button aria-label="选择网点区域" (click)="changeLocation()">
          <ion-icon slot="icon-only" [icon]="locationOutline" />
        </ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content [pagedList]="serviceBranchList">
      <app-quick-search
        hint="网点名称/联系人/电话/地址"
        (searched)="serviceBranchList.search($event)"
      />
      <app-branch-cards [directory]="serviceBranchList" (pick)="toBranchDetail($event)" />
    </ion-content>
  `,
})
export class ServiceBranchList {
  private readonly nav = inject(NavController);
  protected readonly serviceBranchList = new BranchDirectory(() => ({
    provinceName: '',
    cityName: '',
    districtName: '',
  }));
  protected readonly locationOutline = locationOutline;

  constructor() {
    void this.serviceBranchList.locationServiceBranchList();
  }

  protected changeLocation(): Promise<void> {
    return this.serviceBranchList.chooseArea('locateDetail');
  }

  protected toBranchDetail({ branchId }: ServiceBranchInfo): void {
    void this.nav.navigateForward('/wendro/service-branch/detail', { queryParams: { branchId } });
  }
}
