import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { onPageOpen, type PageQuery } from '../../core/pages/page-open';
import { PageHeader } from '../../shared/pages/page-header';
import { drawings, Result, type ResultInfo } from '../../shared/pages/result';
import { WorkSteps } from '../work-steps';

const { machine, order, sheet, tick } = drawings;

/** By the action that was done. */
const results: Record<string, ResultInfo | undefined> = {
  add: { ...sheet, title: '建单成功', note: '工单提交成功～' },
  dispatch: { ...tick, title: '提单成功', note: '工单已提单成功\n等待分配...' },
  handle: { ...order, title: '分配成功', note: '分配成功～\n等待派单...' },
  turnHandle: { ...order, title: '转处理成功', note: '转处理成功～\n等待分配...' },
  assign: { ...order, title: '派单成功', note: '派单成功～' },
  claim: { ...order, title: '接单成功', note: '接单成功，快快行动吧～' },
  phone: { ...tick, width: 139, height: 130, title: '电话确认', note: '电话确认成功～' },
  setOut: { ...order, title: '提交成功', note: '提交成功，请尽快到达现场签到！' },
  sign: { ...tick, title: '签到成功', note: '签到成功～' },
  finish: { ...machine, title: '服务完成', note: '恭喜您，完成工单～' },
  supplement: { ...machine, title: '补单成功', note: '补单成功，请签到～' },
  evaluate: { ...tick, title: '评价成功', note: '感谢您的评价' },
};
const neutral: ResultInfo = { ...tick, title: '操作成功', note: '' };

/** Ends an action on a work order. */
@Component({
  selector: 'app-work-success',
  imports: [IonButton, IonContent, IonFooter, IonToolbar, PageHeader, Result],
  template: `
    <ion-header [pageTitle]="info().title" />
    <ion-content><app-result [info]="info()" /></ion-content>
    <ion-footer>
      <ion-toolbar>
        <div class="actions"><ion-button (click)="viewWork()">查看工单</ion-button></div>
      </ion-toolbar>
    </ion-footer>
  `,
})
export class WorkSuccess {
  private readonly nav = inject(NavController);
  private readonly steps = inject(WorkSteps);
  private readonly opened = signal<PageQuery>({});
  protected readonly info = computed(() => results[this.opened()['type'] ?? ''] ?? neutral);

  constructor() {
    onPageOpen((query) => this.opened.set(query));
  }

  protected viewWork(): void {
    const { workId } = this.opened();
    // Right after the step, the server may have failed to tell what has become of the order.
    this.steps.changed();
    // In place of this page, so that "back" doesn't lead here again.
    void this.nav.navigateForward('/wendro/work-detail', {
      queryParams: { workId },
      replaceUrl: true,
    });
  }
}
