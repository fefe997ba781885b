import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageHeader } from '../shared/pages/page-header';
import { WorkSelectorService } from '../work/pickers/work-selector.service';
import { Trials } from './trials';

const machine = { demanderCorp: '1', smallClassId: '511' };

/** The pickers of the work-order forms. */
@Component({
  selector: 'app-dev-work-pickers',
  imports: [IonContent, PageHeader, Trials],
  template: `
    <ion-header pageTitle="工单选择控件" />
    <ion-content>
      <app-trials [trials]="pickers" />
    </ion-content>
  `,
})
export class WorkPickersPage {
  private readonly selectors = inject(WorkSelectorService);

  protected readonly pickers = [
    { name: '委托商', open: () => this.selectors.createDemanderSelector() },
    {
      name: '客户',
      open: () =>
        this.selectors.createCustomerSelector({
          demanderCorp: '1',
          customId: '214',
          id: '34',
          name: '临江银行',
        }),
    },
    {
      name: '客户（新增过）',
      open: () =>
        this.selectors.createCustomerSelector({
          demanderCorp: '1',
          customId: '0',
          id: '0',
          name: '新塘银行',
        }),
    },
    {
      name: '客户（查询）',
      open: () =>
        this.selectors.createCustomerSelector({ demanderCorp: '1' }, { isForQuery: true }),
    },
    {
      name: '设备规格',
      open: () =>
        this.selectors.createDeviceSpecificationSelector(
          { smallClassId: '511' },
          { isAllowCreate: true },
        ),
    },
    { name: '地址', open: () => this.selectors.createAddressSelector(false) },
    { name: '地址（可修改）', open: () => this.selectors.createAddressSelector(true) },
    { name: '预约时间', open: () => this.selectors.createBookTimeSelector() },
    {
      name: '设备网点',
      open: () => this.selectors.createDeviceBranchSelector({ customId: '201', branchId: '403' }),
    },
    {
      name: '设备网点（新增过）',
      open: () =>
        this.selectors.createDeviceBranchSelector(
          {
            customId: '201',
            branchId: '0',
            branchName: '大运河支行',
            contactPhone: '13800004999',
            address: '小河路 458 号',
          },
          { isAllowCreate: false },
        ),
    },
    {
      name: '品牌型号',
      open: () =>
        this.selectors.createDeviceBrandSelector(
          { ...machine, brandId: '62', brandName: 'Kelvo' },
          { isAllowCreate: true, canChooseHeader: true },
        ),
    },
    {
      name: '品牌型号（查询）',
      open: () => this.selectors.createDeviceBrandQuerySelector(machine, { canChooseHeader: true }),
    },
    {
      name: '服务请求',
      open: () => this.selectors.createServiceRequestSelector(1, { demanderCorp: '1' }),
    },
    { name: '设备类型', open: () => this.selectors.createDeviceClassSelector() },
  ];
}
