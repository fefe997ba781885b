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
import { localDate, Utils } from '../core/texts/utils';
import { Facts, type Fact } from '../shared/cards/facts';
import { joined } from '../shared/cards/joined';
import { PageHeader } from '../shared/pages/page-header';
import { RecordLoading } from '../shared/pages/record-loading';
import type { DeviceArchiveRecord } from './device-archive';
import { DeviceInfoTrans } from './device-info-trans';

/** A machine of the archive: the one with the id in the address, else the one tapped in the list. */
@Component({
  selector: 'app-device-info-detail',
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
    <ion-header [pageTitle]="device.data()?.smallClassName ?? ''" />
    <ion-content>
      <app-record-loading [record]="device" />
      @if (rows(); as rows) {
        <ion-card><app-facts [rows]="rows" /></ion-card>
      }
    </ion-content>
    @if (device.data()?.deviceId; as deviceId) {
      <ion-footer>
        <ion-toolbar>
          <div class="actions">
            <ion-button (click)="goToWorkList(deviceId)">工单信息</ion-button>
          </div>
        </ion-toolbar>
      </ion-footer>
    }
  `,
})
export class DeviceInfoDetail {
  private readonly server = inject(Server);
  private readonly nav = inject(NavController);
  private readonly trans = inject(DeviceInfoTrans);
  private deviceId?: string;

  protected readonly device = new PageRecord<DeviceArchiveRecord>(async (options) =>
    this.deviceId
      ? this.server.get(path`/api/device/device-info/${this.deviceId}`, options)
      : { data: this.trans.device },
  );

  protected readonly rows = computed((): Fact[] | undefined => {
    const device = this.device.data();
    if (!device) return undefined;
    const warranty = [device.warrantyStartDate, device.warrantyEndDate].map(
      (day) => day && Utils.fmtDate(localDate(day), 'yyyy/MM/dd'),
    );
    return [
      { label: '设备类型', value: joined(device.largeClassName, device.smallClassName) },
      { label: '设备规格', value: device.specificationName },
      { label: '品牌型号', value: joined(device.brandName, device.modelName) },
      { label: '出厂序列号', value: device.serial },
      { label: '自定义编号', value: device.deviceCode },
      { label: '设备说明', value: device.description },
      { label: '客户名称', value: device.customCorpName },
      { label: '设备网点', value: device.branchName },
      {
        label: '行政区划',
        value: joined(device.provinceName, device.cityName, device.districtName),
      },
      { label: '详细地址', value: device.address },
      { label: '联系人', value: device.contactName },
      { label: '联系电话', value: device.contactPhone },
      { label: '保修期', value: warranty.join(' - ') },
      { label: '委托商', value: device.demanderCorpName },
      { label: '服务商', value: device.serviceCorpName },
      { label: '服务网点', value: device.serviceBranchName },
      { label: '服务主管', value: device.workManagerName },
    ];
  });

  constructor() {
    onPageOpen(({ deviceId }) => {
      this.deviceId = deviceId;
      // After a reload, the page has no machine from the list.
      if (!deviceId && !this.trans.device) this.findDevice();
      else void this.device.open();
    });
  }

  protected goToWorkList(deviceId: string): void {
    void this.nav.navigateForward('/wendro/work-list/device', {
      queryParams: { deviceId, title: '工单信息' },
    });
  }

  private findDevice(): void {
    void this.nav.navigateForward('/device/device-info', { replaceUrl: true });
  }
}
