import { Component, signal } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { CaseItem } from '../shared/cards/case-item';
import { RepairItem } from '../shared/cards/repair-item';
import { WareApplyItem } from '../shared/cards/ware-apply-item';
import { PageHeader } from '../shared/pages/page-header';

@Component({
  selector: 'app-cards',
  imports: [CaseItem, IonCard, IonContent, PageHeader, RepairItem, WareApplyItem],
  template: `
    <ion-header [pageTitle]="'列表卡片 ' + tapped()" />
    <ion-content>
      @for (atmCase of cases; track atmCase.workCode) {
        <ion-card (click)="tapped.set('卡片外')">
          <vek-case-item [atmCase]="atmCase" (click)="tapped.set($event.workCode)" />
        </ion-card>
      }
      @for (repair of repairs; track repair.id) {
        <ion-card><vek-repair-item [repair]="repair" (click)="tapped.set($event.id)" /></ion-card>
      }
      <ion-card>
        @for (request of requests; track $index) {
          <vek-ware-apply-item
            lines
            [wareApply]="request"
            (click)="tapped.set($event.requestStatusName)"
          />
        }
      </ion-card>
    </ion-content>
  `,
})
export class CardsPage {
  protected readonly tapped = signal('');

  protected readonly cases = [
    {
      workCode: 'YC260714000286',
      workTypeName: '硬件改造',
      workStatusName: '开启',
      sysCreateTime: '2026-07-14 10:26:31',
      customName: '东海银行杭州分行',
      deviceBranchName: '城东支行',
      serviceBranchName: '杭州城东服务站',
      engineerNames: '李伟,陈志强',
      modelName: 'HX-6820',
      serial: 'HX6820A2403917,HX6820A2403921,HX6820A2404006',
    },
    {
      workCode: 'YC260713000102',
      workTypeName: '维护',
      workStatusName: '关闭',
      sysCreateTime: '2026-07-13 08:40',
      deviceBranchName: '没有客户就不显示',
      serviceBranchName: '杭州滨江服务站',
      modelName: '没有序列号就不显示',
    },
  ];

  protected readonly repairs = [
    {
      id: 'BX2607140031',
      serviceId: '1',
      appNo: '33010020260714',
      appTypeName: '故障报修',
      serTypeName: '存款模块',
      bxAppStatusName: '处理中',
      reportTime: '2026-07-14 07:50',
      adminValue: '杭州市上城区',
      bankName: '东海银行杭州分行',
      branchName: '城东支行自助网点',
      num: '33010217',
      managerName: '周敏',
      content: '存款模块卡钞，清机后重启仍报错，客户要求当天恢复。'.repeat(5),
    },
    {
      id: 'BX2607130018',
      serviceId: '2',
      appTypeName: '咨询',
      bxAppStatusName: '已完成',
      reportTime: '2026-07-13 16:05',
      bankName: '江南农商银行',
      branchName: '临平支行',
      num: '33010225',
      managerName: '徐丽',
    },
  ];

  protected readonly requests = [
    ['待客服审核', 0],
    ['审核通过', 1],
    ['审核不通过', 2],
    ['取消申请', 100],
  ].map(([requestStatusName, requestStatus]) => ({
    typeName: '按工单申请',
    requestTime: '2026-07-14 09:32:05',
    requestStatus,
    requestStatusName: `${requestStatusName}`,
    demanderCorpName: '东海银行杭州分行',
    checkWorkCode: 'WT2607140018',
    customCorpName: '东海银行',
    receiveDepotName: '杭州城东备件库',
    receiverName: '李伟',
    receiverPhone: '13800000001',
    receiveAddress: '杭州市上城区庆春东路 66 号一层自助银行',
    consignStatusName: '待发货',
    signStatusName: '未签收',
  }));
}
