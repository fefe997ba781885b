import { Component, computed, effect, inject, signal, type WritableSignal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import type { ViewFile } from '../../core/files/file';
import { pageInFront } from '../../core/pages/leave-page';
import { once } from '../../core/pages/once';
import { onPageOpen, onPageReturn } from '../../core/pages/page-open';
import { PageRecord } from '../../core/records/page-record';
import type { Indicator } from '../../core/records/paged-list';
import { onTopic } from '../../core/records/topics';
import { KlFileUpload } from '../../shared/attachments/kl-file-upload';
import { Timeline } from '../../shared/cards/timeline';
import { ActionGrid } from '../../shared/pages/action-grid';
import { CardTabs } from '../../shared/pages/card-tabs';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { FactGroups } from '../frame/fact-groups';
import { KlWorkTopic } from '../frame/kl-work-topic';
import type { RepairDetail, RepairDto } from '../frame/repair-record';
import { ServiceChannel } from '../frame/service-channel';
import { nextAction, offeredActions, type RepairAction } from './repair-actions';
import { RepairFacts } from './repair-facts';
import { RepairHead } from './repair-head';
import { RepairOrders } from './repair-orders';
import { RepairPhotos } from './repair-photos';
import { bugRows, traceEntries, warningRows } from './repair-rows';
import { keyOf, RepairSteps } from './repair-steps';

const tabs = [
  { value: 'baseinfo', name: '报修详情' },
  { value: 'work', name: '派工记录' },
  { value: 'progress', name: '跟踪记录' },
];

/** A repair request of either channel, and whatever the user may do with it. */
@Component({
  selector: 'app-repair-view-orvb, app-repair-view-vrl',
  imports: [
    ActionGrid,
    CardTabs,
    FactGroups,
    FormsModule,
    IonCard,
    IonContent,
    IonFooter,
    IonRefresher,
    IonRefresherContent,
    IonToolbar,
    KlFileUpload,
    PageHeader,
    RecordLoading,
    RepairFacts,
    RepairHead,
    RepairOrders,
    Timeline,
  ],
  template: `
    <ion-header pageTitle="故障报修情况" />
    <ion-content>
      <ion-refresher slot="fixed" (ionRefresh)="refresh($event)">
        <ion-refresher-content />
      </ion-refresher>
      <app-record-loading [record]="record" />
      @if (detail(); as detail) {
        <ion-card><app-repair-head [repair]="faultRepair()" /></ion-card>
        <ion-card>
          <app-card-tabs [tabs]="tabs" [(selected)]="selectedTab" />
          @switch (selectedTab()) {
            @case ('baseinfo') {
              <app-repair-facts [repair]="faultRepair()" />
              @if (detail.bxReceiveBugDtoList?.length) {
                <app-fact-groups
                  heading="故障模块信息"
                  [groups]="bugRows(detail.bxReceiveBugDtoList)"
                />
              }
              @if (faultPicList().length) {
                <div class="form">
                  <kl-file-upload disabled itemName="故障报修图" [ngModel]="faultPicList()" />
                </div>
              }
              @if (receiptPicList().length) {
                <div class="form">
                  <kl-file-upload disabled itemName="单据图片" [ngModel]="receiptPicList()" />
                </div>
              }
              @if (detail.pmEarlyWarningMap; as warning) {
                <app-fact-groups heading="预警信息" [groups]="[warningRows(warning)]" />
              }
            }
            @case ('work') {
              <app-repair-orders [detail]="detail" />
            }
            @case ('progress') {
              <app-timeline [entries]="traceEntries(detail.repairTraceDtoList)" />
            }
          }
        </ion-card>
      }
    </ion-content>
    @if (actions().length) {
      <ion-footer>
        <ion-toolbar>
          <app-action-grid [actions]="actions()" [next]="nextStep()" (picked)="take($event)" />
        </ion-toolbar>
      </ion-footer>
    }
  `,
  styles: `
    .form {
      border-top: 1px solid var(--ion-border-color);
    }
  `,
})
export class RepairView {
  private readonly steps = inject(RepairSteps);
  private readonly isHere = pageInFront();
  private readonly photos = inject(RepairPhotos);
  private readonly nav = inject(NavController);

  private opened: RepairDto = {};
  protected readonly record = new PageRecord<RepairDetail>((options) =>
    this.steps.load(keyOf(this.opened), options),
  );
  protected readonly detail = this.record.data.asReadonly();
  protected readonly faultRepair = computed(() => this.detail()?.repairDto ?? {});
  protected readonly faultPicList = signal<ViewFile[]>([]);
  protected readonly receiptPicList = signal<ViewFile[]>([]);
  protected readonly selectedTab = signal('baseinfo');

  protected readonly actions = computed(() => offeredActions(this.detail() ?? {}));
  protected readonly nextStep = computed(() => nextAction(this.actions()));

  protected readonly tabs = tabs;
  protected readonly bugRows = bugRows;
  protected readonly traceEntries = traceEntries;
  protected readonly warningRows = warningRows;

  constructor() {
    onPageOpen(({ repairId: id, serviceId }) => {
      this.opened = { id, serviceId };
      this.selectedTab.set('baseinfo');
      this.faultPicList.set([]);
      this.receiptPicList.set([]);
      void this.record.open();
    });
    effect(() => this.showPhotos(this.faultRepair()));
    onTopic(KlWorkTopic.OrvbRepairDetailPageChanged, () => this.reloadOf(ServiceChannel.ORVB));
    onTopic(KlWorkTopic.VrlRepairDetailPageChanged, () =>
      this.reloadOf(ServiceChannel.ONLINE_REPAIR),
    );
    onPageReturn(() => void this.record.reload());
  }

  /** Loads until there is an answer, since the user wants to see what his step has changed. */
  private reloadOf(serviceId: string): void {
    if (serviceId === this.opened.serviceId) void this.record.reload({ needed: true });
  }

  protected async refresh(pull: Indicator): Promise<void> {
    await this.record.reload({ tell: true });
    await pull.target.complete();
  }

  /** The papers of a CASE come with the requests that were reported online. */
  private showPhotos(repair: RepairDto): void {
    if (!repair.id) return;
    const isOnline = repair.serviceId === ServiceChannel.ONLINE_REPAIR;
    void this.show(repair, this.photos.ofFault(repair), this.faultPicList);
    if (isOnline) void this.show(repair, this.photos.ofCase(repair), this.receiptPicList);
  }

  /** Shows the photos of one kind as soon as they have come. */
  private async show(
    repair: RepairDto,
    files: Promise<ViewFile[] | undefined>,
    list: WritableSignal<ViewFile[]>,
  ): Promise<void> {
    const found = await files;
    if (found && repair === this.faultRepair()) list.set(found);
  }

  protected readonly take = once(async ({ page, query }: RepairAction) => {
    const repair = this.faultRepair();
    if (!page) {
      // The result page opens above the request.
      if ((await this.steps.accept(repair)) && this.isHere()) {
        await this.steps.showResult(repair, 'accept', false);
      }
    } else await this.nav.navigateForward(`/kl/work/${page}`, { queryParams: query?.(repair) });
  });
}
