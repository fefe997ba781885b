import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { DeviceSelectorService } from '../device/pickers/device-selector.service';
import { PageHeader } from '../shared/pages/page-header';
import { Trials } from './trials';

const machine = {
  demanderCorp: '1',
  largeClassId: '51',
  smallClassId: '511',
  smallClassName: '存取款一体机',
  brandId: '61',
};

/** The pickers of the device archive. */
@Component({
  selector: 'app-dev-device-pickers',
  imports: [IonContent, PageHeader, Trials],
  template: `
    <ion-header pageTitle="设备档案选择控件" />
    <ion-content>
      <app-trials [trials]="pickers" />
    </ion-content>
  `,
})
export class DevicePickersPage {
  private readonly selectors = inject(DeviceSelectorService);

  protected readonly pickers = [
    { name: '客户', open: () => this.selectors.createCustomSelector() },
    {
      name: '网点',
      open: () => this.selectors.createBranchSelector({ branchId: '403', branchName: '滨江支行' }),
    },
    { name: '品牌', open: () => this.selectors.createBrandSelector(machine) },
    { name: '设备小类', open: () => this.selectors.createSmallClassSelector(machine) },
    { name: '品牌型号', open: () => this.selectors.createModelSelector(machine) },
  ];
}
