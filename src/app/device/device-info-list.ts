import { Component, inject } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { NavController } from '@ionic/angular/nav-controller';
import { PagedList } from '../core/records/paged-list';
import { Server } from '../core/server/server';
import type { Page } from '../core/server/server-reply';
import { InfoCard, type InfoItem } from '../shared/cards/info-card';
import { joined } from '../shared/cards/joined';
import { PagedContent } from '../shared/lists/paged-content';
import { RowPage } from '../shared/lists/row-page';
import { PageHeader } from '../shared/pages/page-header';
import type { DeviceArchiveRecord } from './device-archive';
import { DeviceInfoTrans } from './device-info-trans';

/** The machines that a search has found. */
@Component({
  selector: 'app-device-info-list',
  imports: [InfoCard, IonCard, PagedContent, PageHeader, RowPage],
  template: `
    <ion-header pageTitle="设备档案" />
    <ion-content [pagedList]="devices">
      @for (page of devices.pages(); track $index) {
        <app-row-page>
          @for (device of page; track $index) {
            <ion-card>
              <app-info-card
                [heading]="device.smallClassName"
                [items]="itemsOf(device)"
                (tapped)="open(device)"
              />
            </ion-card>
          }
        </app-row-page>
      }
    </ion-content>
  `,
})
export class DeviceInfoList {
  private readonly server = inject(Server);
  private readonly nav = inject(NavController);
  private readonly trans = inject(DeviceInfoTrans);
  /** The search with which the list was opened. */
  private readonly query = this.trans.query;

  protected readonly devices = new PagedList<DeviceArchiveRecord>((pager, options) =>
    this.server.post<Page<DeviceArchiveRecord>>(
      '/api/device/device-info/query',
      { ...this.query, ...pager },
      options,
    ),
  );

  constructor() {
    void this.devices.reload({ tell: true });
  }

  protected itemsOf(device: DeviceArchiveRecord): InfoItem[] {
    return [
      { icon: 'model', text: joined(device.brandName, device.modelName) },
      { icon: 'serial', text: device.serial },
      { icon: 'customer', text: device.customCorpName, where: true },
      { icon: 'deviceBranch', text: device.branchName, where: true },
      { icon: 'address', text: device.address, wide: true },
    ];
  }

  protected open(device: DeviceArchiveRecord): void {
    this.trans.device = device;
    void this.nav.navigateForward('/device/device-detail');
  }
}
