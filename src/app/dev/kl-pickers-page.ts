import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Overlays } from '../core/pages/overlays';
import { KlSelectorService } from '../ops/frame/kl-selector.service';
import { LookupPicker } from '../ops/frame/lookup-picker';
import { partsOf } from '../ops/frame/lookups';
import type { Part } from '../ops/frame/picker-records';
import { PageHeader } from '../shared/pages/page-header';
import { Trials } from './trials';

const site = { deviceBranch: '7004', customId: 'AAA330100' };
const parts = [
  { partId: 'KP1001', partName: '读卡器模块' },
  { partId: 'KP1003', partName: '出钞模块' },
];

/** The pickers of the maker's module; only its own staff can open them. */
@Component({
  selector: 'app-dev-kl-pickers',
  imports: [IonContent, PageHeader, Trials],
  template: `
    <ion-header pageTitle="原厂选择控件" />
    <ion-content>
      <app-trials [trials]="pickers" />
    </ion-content>
  `,
})
export class KlPickersPage {
  private readonly selectors = inject(KlSelectorService);
  private readonly overlays = inject(Overlays);

  protected readonly pickers = [
    {
      name: '服务站',
      open: () =>
        this.selectors.createServiceBranchSelector({
          branchId: '56',
          branchName: 'Kelvo淮安服务站',
        }),
    },
    { name: '工程师', open: () => this.selectors.createEngineerSelector({ serviceBranch: '36' }) },
    {
      name: '服务主管',
      open: () => this.selectors.createManagerSelector({ userId: '1011', userName: '孙丽娟' }),
    },
    {
      name: '陪同人员',
      open: () =>
        this.selectors.createEscortNameSelector({
          escortNameList: ['方敏,13957107001', '叶青,13957107002'],
          selectedEscortName: ',',
        }),
    },
    { name: '客户', open: () => this.selectors.createCustomSelector({ serviceBranch: '33' }) },
    {
      name: '客户分行',
      open: () => this.selectors.createCustomSubSelector({ bankCode: 'AAA', bankName: '海川银行' }),
    },
    {
      name: '报修客户',
      open: () => this.selectors.createCustomRepairSelector({ serviceId: '2' }),
    },
    {
      name: '设备网点',
      open: () =>
        this.selectors.createDeviceBranchSelector({
          serviceBranch: '33',
          bankCode: 'AAA',
          bankName: '海川银行',
          branchName: '武林支行',
        }),
    },
    { name: '机器型号', open: () => this.selectors.createDeviceModelSelector() },
    { name: '机器', open: () => this.selectors.createDeviceSelector(site, '维护') },
    { name: '机器（安装）', open: () => this.selectors.createDeviceSelector(site, '安装') },
    {
      name: '多个工程师',
      open: () =>
        this.selectors.createEngineerMultipleSelector([
          { engineerId: '1012', engineerName: '黄志刚' },
        ]),
    },
    { name: '预约时间', open: () => this.selectors.createBookTimeSelector() },
    {
      name: '备件',
      open: () => this.overlays.openModal(LookupPicker<Part>, { lookup: partsOf(parts) }),
    },
  ];
}
