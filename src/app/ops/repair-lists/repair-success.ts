import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { onPageOpen, type PageQuery } from '../../core/page-open';
import { PageHeader } from '../../shared/page-header';
import { Result, type ResultInfo } from '../../shared/result';
import { channelOf } from '../repair-desk/repair-channels';
import type { RepairStepName } from '../repair-desk/repair-steps';

const titles: Record<RepairStepName, string> = {
  add: '派单成功',
  associate: '关联CASE成功',
  cancel: '取消派工成功',
  accept: '接受派工成功',
  refuse: '不接受派工成功',
  book: '预约成功',
  rebook: '重新预约成功',
  remote: '电话处理成功',
  return: '退单成功',
  returnManager: '退回主管成功',
  turn: '转处理成功',
};

/** Ends a step of a repair request. */
@Component({
  selector: 'app-repair-success',
  imports: [IonButton, IonContent, IonFooter, IonToolbar, PageHeader, Result],
  template: `
    <ion-header [pageTitle]="successInfo().title" />
    <ion-content><app-result [info]="successInfo()" /></ion-content>
    <ion-footer>
      <ion-toolbar>
        <div class="actions"><ion-button (click)="viewRepair()">查看报修单</ion-button></div>
      </ion-toolbar>
    </ion-footer>
  `,
})
export class RepairSuccess {
  private readonly nav = inject(NavController);
  private readonly opened = signal<PageQuery>({});

  protected readonly successInfo = computed((): ResultInfo => {
    const { type = '' } = this.opened();
    const title = titles[type as RepairStepName] ?? '操作成功';
    const image = type === 'add' ? 'add-work-success' : 'work-success';
    return { title, note: `${title}～`, image, width: 113, height: 170 };
  });

  constructor() {
    onPageOpen((query) => this.opened.set(query));
  }

  protected viewRepair(): void {
    const { repairId, serviceId } = this.opened();
    const page = channelOf(serviceId)?.repairView;
    if (!page) return;
    const queryParams = { repairId, serviceId };
    void this.nav.navigateForward(page, { queryParams, replaceUrl: true });
  }
}
