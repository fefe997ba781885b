import { Component, computed, inject } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { pageInFront } from '../../core/pages/leave-page';
import { once } from '../../core/pages/once';
import { onPageOpen, onPageReturn, type PageQuery } from '../../core/pages/page-open';
import { PageRecord } from '../../core/records/page-record';
import { Facts, type Fact } from '../../shared/cards/facts';
import { ActionGrid } from '../../shared/pages/action-grid';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { OrderStatus } from '../frame/repair-record';
import type { StepData } from '../repair-desk/repair-step-form';
import { RepairSteps } from '../repair-desk/repair-steps';

interface OrderAction {
  label: string;
  disabled?: boolean;
  /** Left out for what is done at once. */
  page?: string;
  query?: object;
}

const accept: OrderAction = { label: '接受' };

/** What an engineer is asked to do, and his answer. */
@Component({
  selector: 'app-work-accept',
  imports: [
    ActionGrid,
    Facts,
    IonCard,
    IonContent,
    IonFooter,
    IonLabel,
    IonListHeader,
    IonToolbar,
    PageHeader,
    RecordLoading,
  ],
  template: `
    <ion-header pageTitle="接受派工" />
    <ion-content>
      <app-record-loading [record]="record" />
      @if (record.data()) {
        <ion-card>
          <ion-list-header><ion-label>派工信息</ion-label></ion-list-header>
          <app-facts [rows]="rows()" />
        </ion-card>
      }
    </ion-content>
    <ion-footer>
      <ion-toolbar>
        <app-action-grid [actions]="actions()" [next]="next()" (picked)="take($event)" />
      </ion-toolbar>
    </ion-footer>
  `,
  styles: 'ion-list-header { font-size: var(--text-lg); }',
})
export class WorkAccept {
  private readonly steps = inject(RepairSteps);
  private readonly isHere = pageInFront();
  private readonly nav = inject(NavController);

  private opened: PageQuery = {};
  protected readonly record = new PageRecord((options) => {
    const { workOrderId, serviceId } = this.opened;
    return this.steps.prepare<StepData>('accept', { workOrderId, serviceId }, options);
  });
  private readonly order = computed(() => this.record.data()?.workOrderDto ?? {});
  protected readonly rows = computed((): Fact[] => [
    { label: '客户名称', value: this.order().bankName },
    { label: '网点名称', value: this.order().branchName },
    { label: '执行人', value: this.order().executorName },
    { label: '任务描述', value: this.order().taskNote },
    { label: '派工人', value: this.order().senderName },
    { label: '派工时间', value: this.order().sendTime },
    { label: '接受时间', value: this.order().acceptTime },
  ]);

  protected readonly actions = computed((): OrderAction[] => {
    const { workOrderId, workStatus } = this.order();
    const { id: repairId, serviceId, caseId } = this.record.data()?.repairDto ?? {};
    // Only an accepted order can become a CASE, and only once.
    const disabled = Number(workStatus) !== OrderStatus.ACCEPTED || !!caseId;
    const handling = { repairId, serviceId, remoteFlag: '2' };
    return [
      { label: '添加处理记录', page: 'remote-handle', query: handling, disabled },
      { label: '添加CASE', page: 'case-add', query: { workOrderId }, disabled },
      ...(Number(workStatus) === OrderStatus.SENT ? [accept] : []),
    ];
  });
  protected readonly next = computed(() => this.actions().find((action) => action === accept));

  constructor() {
    onPageOpen((query) => {
      this.opened = query;
      void this.record.open();
    });
    onPageReturn(() => void this.record.reload());
  }

  protected readonly take = once(({ page, query }: OrderAction): Promise<unknown> => {
    return page
      ? this.nav.navigateForward(`/kl/work/${page}`, { queryParams: query })
      : this.accept();
  });

  private async accept(): Promise<void> {
    const repair = this.record.data()?.repairDto;
    if (!repair) return;
    const isTaken = await this.steps.accept({ ...repair, workOrderDto: this.order() });
    if (!isTaken) return void this.record.reload();
    if (this.isHere()) await this.steps.showResult(repair, 'accept');
  }
}
