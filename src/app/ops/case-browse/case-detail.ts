import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ellipsisHorizontal } from 'ionicons/icons';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { Overlays } from '../../core/pages/overlays';
import { onPageOpen, onPageReturn } from '../../core/pages/page-open';
import { PageRecord } from '../../core/records/page-record';
import { onTopic } from '../../core/records/topics';
import { path, Server } from '../../core/server/server';
import { caseLabel } from '../../shared/cards/case-item';
import { InfoCard } from '../../shared/cards/info-card';
import { Timeline } from '../../shared/cards/timeline';
import { ActionGrid } from '../../shared/pages/action-grid';
import { CardTabs } from '../../shared/pages/card-tabs';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { mediaRegister } from '../case-registers/orvb-media/media-register';
import { bankPartRegister } from '../case-registers/orvb-part/bank-part-register';
import { CaseSteps } from '../case-steps/case-steps';
import { CasePages } from '../frame/case-pages';
import type { CaseDetail } from '../frame/case-record';
import { FactGroups } from '../frame/fact-groups';
import { KlWorkTopic } from '../frame/kl-work-topic';
import { PhotoUrls } from '../frame/photo-urls';
import {
  caseActions,
  caseOptions,
  isSuccess,
  offered,
  type CaseAction,
  type CaseOption,
} from './case-actions';
import { caseItems, caseRows, caseTraceEntries } from './case-rows';

const tabs = [
  { value: 'properties', name: 'CASE属性' },
  { value: 'progress', name: '处理过程' },
];

/** A CASE, and the way to whatever can be done with it. */
@Component({
  selector: 'app-case-detail',
  imports: [
    ActionGrid,
    CardTabs,
    FactGroups,
    InfoCard,
    IonButton,
    IonButtons,
    IonCard,
    IonContent,
    IonFooter,
    IonIcon,
    IonToolbar,
    PageHeader,
    RecordLoading,
    Timeline,
  ],
  template: `
    <ion-header pageTitle="CASE详情">
      <ion-buttons slot="end">
        <ion-button aria-label="更多操作" [disabled]="!detail.data()" (click)="fastOption()">
          <ion-icon slot="icon-only" [icon]="ellipsisHorizontal" />
        </ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content>
      <app-record-loading [record]="detail" />
      @if (detail.data()) {
        <ion-card>
          <app-info-card
            [heading]="work().workTypeAllName"
            [items]="caseItems(work())"
            [labels]="[caseLabel(work())]"
          />
        </ion-card>
        <ion-card>
          <app-card-tabs [tabs]="tabs" [(selected)]="selectedTab" />
          @if (selectedTab() === 'progress') {
            <app-timeline [entries]="caseTraceEntries(detail.data()?.caseTraceDtoList)" />
          } @else {
            <app-fact-groups [groups]="properties()" />
          }
        </ion-card>
      }
    </ion-content>
    @if (actions().length) {
      <ion-footer>
        <ion-toolbar>
          @if (actions().length > 3) {
            <app-action-grid [actions]="actions()" [next]="next()" (picked)="take($event)" />
          } @else {
            <div class="actions stack">
              @for (action of actions(); track action.label) {
                <ion-button [fill]="action === next() ? 'solid' : 'outline'" (click)="take(action)">
                  {{ action.label }}
                </ion-button>
              }
            </div>
          }
        </ion-toolbar>
      </ion-footer>
    }
  `,
})
export class CaseDetailPage {
  private readonly server = inject(Server);
  private readonly steps = inject(CaseSteps);
  private readonly overlays = inject(Overlays);
  private readonly messages = inject(MessageService);
  private readonly pages = inject(CasePages);
  private readonly photoUrls = inject(PhotoUrls);

  private workCode = '';
  protected readonly detail = new PageRecord<CaseDetail>((options) =>
    this.steps.load(this.workCode, options),
  );
  // A register that got lost would look as if nothing stood in it.
  private readonly media = new PageRecord(() =>
    mediaRegister.load(this.server, this.workCode, { needed: true }),
  );
  private readonly bankParts = new PageRecord(() =>
    bankPartRegister.load(this.server, this.workCode, { needed: true }),
  );
  private readonly signIn = new PageRecord<{ imageList?: { fileId: string }[] | null }>((options) =>
    this.server.get(path`/api/wendro/kl/atmcase/sign/${this.workCode}`, options),
  );
  private readonly records = [this.detail, this.media, this.bankParts, this.signIn];

  protected readonly selectedTab = signal('properties');
  protected readonly work = computed(() => this.detail.data()?.caseDto ?? {});
  protected readonly properties = computed(() =>
    caseRows(
      this.work(),
      {
        orvbMediaList: this.media.data()?.orvbMediaDtoList,
        orvbPartList: this.bankParts.data()?.orvbPartReplaceDtoList,
        faceIdentImageList: this.photoUrls.files(
          'file/showQmxCaseImg',
          this.signIn.data()?.imageList,
        ),
      },
      (page) => void this.pages.open(this.work(), { page }),
    ),
  );
  protected readonly actions = computed(() => offered(caseActions, this.detail.data()));
  protected readonly next = computed(() => this.actions().find(({ isNext }) => isNext));

  protected readonly tabs = tabs;
  protected readonly ellipsisHorizontal = ellipsisHorizontal;
  protected readonly caseItems = caseItems;
  protected readonly caseLabel = caseLabel;
  protected readonly caseTraceEntries = caseTraceEntries;

  constructor() {
    onPageOpen(({ workCode = '' }) => {
      this.workCode = workCode;
      this.selectedTab.set('properties');
      for (const record of this.records) void record.open();
    });
    onTopic(KlWorkTopic.CasePageChanged, () => void this.detail.reload({ needed: true }));
    onPageReturn(() => {
      for (const record of this.records) void record.reload({ needed: true });
    });
  }

  /** The actions, each guarded against a double tap; during one, another can be taken. */
  private readonly taking = new Map(
    caseActions.map((action) => [action, once(() => this.openPage(action))]),
  );

  protected take(action: CaseAction): void {
    void this.taking.get(action)?.();
  }

  private async openPage(action: CaseAction): Promise<void> {
    if (await this.pages.open(this.work(), action)) return;
    // The obstacle may come from what somebody else has done to the CASE.
    void this.detail.reload();
  }

  protected readonly fastOption = once(async () => {
    const { FastOptionMenu } = await import('../../shared/pages/fast-option-menu');
    const { topMenu } = await import('../../shared/pickers/modal-animations');
    const options = offered(caseOptions, this.detail.data());
    const option = await this.overlays.openModal(FastOptionMenu<CaseOption>, { options }, topMenu);
    if (option?.page) await this.pages.open(this.work(), { page: option.page });
    if (option?.monitorState !== undefined) await this.monitor(option.monitorState);
  });

  private async monitor(monitorState: 0 | 1): Promise<void> {
    const url = '/api/wendro/kl/atmcase/dealMonitorCaseSubmit';
    const body = { workCode: this.workCode, monitorState };
    const reply = await this.server.post<{ message?: string } | null>(url, body, { tell: true });
    this.steps.forget();
    // Without an answer, the CASE itself shows whether it was taken.
    if (!reply) return void this.detail.reload({ needed: true });
    const { message } = reply.data ?? {};
    if (!message) return;
    if (isSuccess(message)) {
      const flags = { setMonitorFlag: monitorState === 1, cancelMonitorFlag: monitorState === 0 };
      this.detail.data.update((detail) => detail && { ...detail, ...flags });
    }
    await this.messages.presentAlert(message);
  }
}
