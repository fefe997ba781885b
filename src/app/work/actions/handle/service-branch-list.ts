import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { locationOutline } from 'ionicons/icons';
import { onPageOpen, type PageQuery } from '../../../core/pages/page-open';
import { PagedContent } from '../../../shared/lists/paged-content';
import { QuickSearch } from '../../../shared/lists/quick-search';
import { PageHeader } from '../../../shared/pages/page-header';
import { BranchCards } from './branch-cards';
import { BranchDirectory, type ServiceBranchInfo } from './branch-directory';

/** A service company gives an order to one of its branches. */
const handing = {
  title: '选择服务网点',
  hint: '可根据 网点名称/联系人/联系电话/详细地址 搜索哦~',
  areaName: 'locate',
  detail: '/wendro/handle/branch-detail',
} as const;

/** Everybody can look up where the branches of all companies are. */
const lookingUp = {
  title: '服务网点',
  hint: '网点名称/联系人/电话/地址',
  areaName: 'locateDetail',
  detail: '/wendro/service-branch/detail',
} as const;

/** Service branches, the near ones first. */
@Component({
  selector: 'app-wendro-work-accept, app-wendro-service-branch-list',
  imports: [BranchCards, IonButton, IonButtons, IonIcon, PagedContent, PageHeader, QuickSearch],
  template: `
    <ion-header [pageTitle]="use.title">
      <ion-buttons slot="end">
        <ion-button aria-label="选择网点区域" (click)="getLocation()">
          <ion-icon slot="icon-only" [icon]="locationOutline" />
        </ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content [pagedList]="serviceBranchList">
      <app-quick-search
        [hint]="use.hint"
        [text]="serviceBranchList.filter().mobileFilter ?? ''"
        (searched)="serviceBranchList.search($event)"
      />
      <app-branch-cards [directory]="serviceBranchList" (pick)="toBranchDetail($event)" />
    </ion-content>
  `,
})
export class ServiceBranchList {
  private readonly nav = inject(NavController);
  private readonly hands = !!inject(ActivatedRoute).snapshot.data['hands'];
  protected readonly use = this.hands ? handing : lookingUp;
  /** The order and its company, when there is one. */
  private opened: PageQuery = {};
  protected readonly serviceBranchList = new BranchDirectory(() =>
    this.hands
      ? { serviceCorp: this.opened['serviceCorp'] }
      : { provinceName: '', cityName: '', districtName: '' },
  );
  protected readonly locationOutline = locationOutline;

  constructor() {
    onPageOpen((query) => {
      this.opened = query;
      void this.serviceBranchList.locationServiceBranchList();
    });
  }

  protected getLocation(): Promise<void> {
    return this.serviceBranchList.chooseArea(this.use.areaName);
  }

  protected toBranchDetail({ branchId }: ServiceBranchInfo): void {
    const queryParams = { ...this.opened, branchId };
    void this.nav.navigateForward(this.use.detail, { queryParams });
  }
}
