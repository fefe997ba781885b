import { Component, computed, effect, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import type { ViewFile } from '../../core/files/file';
import { onPageOpen, onPageReturn, type PageQuery } from '../../core/pages/page-open';
import { PageRecord } from '../../core/records/page-record';
import { Server } from '../../core/server/server';
import { KlFileUpload } from '../../shared/attachments/kl-file-upload';
import { Facts } from '../../shared/cards/facts';
import { Timeline } from '../../shared/cards/timeline';
import { CardTabs } from '../../shared/pages/card-tabs';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { FactGroups } from '../frame/fact-groups';
import type { RepairDto } from '../frame/repair-record';
import { ServiceChannel } from '../frame/service-channel';
import { RepairFacts } from '../repair-desk/repair-facts';
import { RepairHead } from '../repair-desk/repair-head';
import { RepairPhotos } from '../repair-desk/repair-photos';
import { traceEntries, warningRows } from '../repair-desk/repair-rows';
import { orderRows, type WorkOrderDetail } from './order-rows';

/** One work order with the request that it belongs to. */
@Component({
  selector: 'app-work-view',
  imports: [
    CardTabs,
    FactGroups,
    Facts,
    FormsModule,
    IonCard,
    IonContent,
    KlFileUpload,
    PageHeader,
    RecordLoading,
    RepairFacts,
    RepairHead,
    Timeline,
  ],
  template: `
    <ion-header pageTitle="工单详情" />
    <ion-content>
      <app-record-loading [record]="record" />
      @if (record.data(); as detail) {
        <ion-card><app-repair-head [repair]="faultRepair()" /></ion-card>
        <ion-card>
          <app-card-tabs [tabs]="tabs()" [(selected)]="selectedTab" />
          @switch (selectedTab()) {
            @case ('baseinfo') {
              <app-facts [rows]="rows()" />
            }
            @case ('repair') {
              <app-repair-facts place="order" [repair]="faultRepair()" />
              @if (detail.pmEarlyWarningMap; as warning) {
                <app-fact-groups heading="预警信息" [groups]="[warningRows(warning)]" />
              }
              @if (faultPicList().length) {
                <div class="form">
                  <kl-file-upload disabled itemName="故障报修图" [ngModel]="faultPicList()" />
                </div>
              }
            }
            @case ('progress') {
              <app-timeline [entries]="traceEntries(detail.repairTraceDtoList)" />
            }
          }
        </ion-card>
      }
    </ion-content>
  `,
  styles: `
    .form {
      border-top: 1px solid var(--ion-border-color);
    }
  `,
})
export class WorkView {
  private readonly server = inject(Server);
  private readonly photos = inject(RepairPhotos);
  private readonly nav = inject(NavController);

  private opened: PageQuery = {};
  protected readonly record = new PageRecord<WorkOrderDetail>((options) => {
    const { workOrderId, serviceId } = this.opened;
    const url = '/api/wendro/kl/workorder/findWorkOrderDetail';
    return this.server.post(url, { workOrderId, serviceId }, options);
  });
  protected readonly faultRepair = computed((): RepairDto => this.record.data()?.repairDto ?? {});
  protected readonly faultPicList = signal<readonly ViewFile[]>([]);

  protected readonly selectedTab = signal('baseinfo');
  protected readonly tabs = computed(() => [
    { value: 'baseinfo', name: '工单详情' },
    {
      value: 'repair',
      name:
        this.faultRepair().serviceId === ServiceChannel.ONLINE_REPAIR
          ? '关联的故障报修'
          : '报修详情',
    },
    { value: 'progress', name: '跟踪记录' },
  ]);
  protected readonly rows = computed(() =>
    orderRows(this.record.data() ?? {}, () => this.viewCaseDetail()),
  );

  protected readonly traceEntries = traceEntries;
  protected readonly warningRows = warningRows;

  constructor() {
    onPageOpen((query) => {
      this.opened = query;
      this.selectedTab.set('baseinfo');
      this.faultPicList.set([]);
      void this.record.open();
    });
    onPageReturn(() => void this.record.reload());
    effect(() => void this.showPhotos(this.faultRepair()));
  }

  private async showPhotos(repair: RepairDto): Promise<void> {
    const files = repair.id ? await this.photos.ofFault(repair) : [];
    if (files && repair === this.faultRepair()) this.faultPicList.set(files);
  }

  private viewCaseDetail(): void {
    const queryParams = { workCode: this.faultRepair().caseId };
    void this.nav.navigateForward('/kl/work/case-detail', { queryParams });
  }
}
