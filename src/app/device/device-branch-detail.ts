import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { onPageOpen } from '../core/pages/page-open';
import { PageRecord } from '../core/records/page-record';
import { path, Server } from '../core/server/server';
import { Facts, type Fact } from '../shared/cards/facts';
import { PageHeader } from '../shared/pages/page-header';
import { RecordLoading } from '../shared/pages/record-loading';
import type { DeviceBranchRecord } from './device-archive';

/** A site where machines stand. */
@Component({
  selector: 'app-device-branch-detail',
  imports: [
    Facts,
    IonButton,
    IonCard,
    IonContent,
    IonFooter,
    IonToolbar,
    PageHeader,
    RecordLoading,
  ],
  template: `
    <ion-header [pageTitle]="branch.data()?.branchName ?? ''" />
    <ion-content>
      <app-record-loading [record]="branch" />
      @if (rows(); as rows) {
        <ion-card><app-facts [rows]="rows" /></ion-card>
      }
    </ion-content>
    @if (branch.data(); as branch) {
      <ion-footer>
        <ion-toolbar>
          <div class="actions">
            <ion-button (click)="goToDevices(branch.branchName)">查看全部设备</ion-button>
          </div>
        </ion-toolbar>
      </ion-footer>
    }
  `,
})
export class DeviceBranchDetail {
  private readonly server = inject(Server);
  private readonly nav = inject(NavController);
  private branchId = '';

  protected readonly branch = new PageRecord<DeviceBranchRecord>((options) =>
    this.server.get(path`/api/wendro/device-branch/${this.branchId}`, options),
  );

  protected readonly rows = computed((): Fact[] | undefined => {
    const branch = this.branch.data();
    return (
      branch && [
        { label: '客户名称', value: branch.customCorpName },
        { label: '所属区域', value: branch.areaName },
        { label: '联系人', value: branch.contactName },
        { label: '联系电话', value: branch.contactPhone },
        { label: '详细地址', value: branch.address },
        { label: '备注', value: branch.description },
      ]
    );
  });

  constructor() {
    onPageOpen(({ branchId = '' }) => {
      this.branchId = branchId;
      void this.branch.open();
    });
  }

  protected goToDevices(branchName: string): void {
    const queryParams = { branchId: this.branchId, branchName };
    void this.nav.navigateForward('/device/device-info', { queryParams });
  }
}
