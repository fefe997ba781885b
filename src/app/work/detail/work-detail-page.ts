import {
  afterNextRender,
  Component,
  computed,
  inject,
  Injector,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ellipsisHorizontal, star, starOutline } from 'ionicons/icons';
import { WorkStatus, WorkTopics } from '../../core/orders/work-order';
import { onPageOpen } from '../../core/pages/page-open';
import type { Indicator } from '../../core/records/paged-list';
import { onTopic } from '../../core/records/topics';
import { Can } from '../../core/session/access';
import { WendroRight } from '../../core/session/right-codes';
import { UserService } from '../../core/session/user.service';
import { Facts } from '../../shared/cards/facts';
import { InfoCard, type InfoLabel } from '../../shared/cards/info-card';
import { ContentLoading } from '../../shared/controls/content-loading';
import { ActionGrid } from '../../shared/pages/action-grid';
import { CardTabs } from '../../shared/pages/card-tabs';
import { PageHeader } from '../../shared/pages/page-header';
import { workItems } from '../work-info';
import type { WorkDetail } from '../work-record';
import { timeText } from '../work-texts';
import { Chat } from './chat/chat';
import { FastActions } from './fast-option/fast-actions';
import { actionRows, mainAction, nextStep } from './main-action';
import { OpenWork } from './open-work';
import { propertyRows } from './property-rows';
import { ProgressTab } from './tabs/progress-tab';
import { SupportTab } from './tabs/support-tab';
import { WorkActions } from './work-actions';

const tabs = [
  { value: 'properties', name: '属性' },
  { value: 'progress', name: '过程' },
  { value: 'support', name: '支持' },
  { value: 'chat', name: '沟通' },
];

/** A work order, and what the user can do with it. */
@Component({
  selector: 'app-work-detail',
  imports: [
    ActionGrid,
    Can,
    CardTabs,
    Chat,
    ContentLoading,
    InfoCard,
    IonButton,
    IonButtons,
    IonCard,
    IonContent,
    IonFooter,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    IonToolbar,
    PageHeader,
    ProgressTab,
    Facts,
    SupportTab,
  ],
  providers: [OpenWork, WorkActions, FastActions],
  template: `
    <ion-header pageTitle="工单详情">
      <ion-buttons slot="end">
        <ion-button aria-label="更多操作" [disabled]="!opened.work()" (click)="fast.fastOption()">
          <ion-icon slot="icon-only" [icon]="ellipsisHorizontal" />
        </ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content>
      <ion-refresher
        slot="fixed"
        [disabled]="selectedTab() === 'chat'"
        (ionRefresh)="refresh($event)"
      >
        <ion-refresher-content />
      </ion-refresher>
      <vek-content-loading [isLoading]="opened.isLoading() && !shown()">
        @if (shown(); as shown) {
          <ion-card>
            <app-info-card
              [heading]="shown.work.workTypeName"
              [time]="shown.time"
              [labels]="[shown.label]"
              [items]="shown.items"
            >
              <ion-button
                *appCan="WendroRight.WORK_ATTENTION"
                fill="clear"
                [attr.aria-label]="shown.work.isAttention ? '取消关注' : '关注'"
                (click)="shown.work.isAttention ? actions.delAttention() : actions.addAttention()"
              >
                <ion-icon slot="icon-only" [icon]="shown.work.isAttention ? star : starOutline" />
              </ion-button>
            </app-info-card>
          </ion-card>
          <ion-card>
            <app-card-tabs [tabs]="tabs" [(selected)]="selectedTab" />
            @switch (selectedTab()) {
              @case ('properties') {
                <app-facts [rows]="shown.properties" />
              }
              @case ('progress') {
                <app-progress-tab [work]="shown.work" />
              }
              @case ('support') {
                <app-support-tab [work]="shown.work" />
              }
            }
            @defer (on idle; when selectedTab() === 'chat') {
              <!-- Another order has a chat of its own. -->
              @for (workId of [shown.work.workId]; track workId) {
                <app-chat #chat [workId]="workId" [shown]="selectedTab() === 'chat'" />
              }
            }
          </ion-card>
        } @else {
          <p class="empty">
            工单加载失败<br />
            <ion-button fill="clear" (click)="opened.loadData()">重新加载</ion-button>
          </p>
        }
      </vek-content-loading>
    </ion-content>
    @if (shown(); as shown) {
      @if (selectedTab() !== 'chat' && (shown.buttons.length || shown.bookingTimeChange)) {
        <ion-footer>
          <ion-toolbar>
            @if (shown.bookingTimeChange) {
              <p>注：预约时间的修改需与客户协商一致，不可擅自变更</p>
            }
            <app-action-grid
              [actions]="shown.buttons"
              [next]="shown.nextStep"
              (picked)="actions[$event.run]()"
            />
          </ion-toolbar>
        </ion-footer>
      }
    }
    @if (fast.backgroudGray()) {
      <div class="shade"></div>
    }
  `,
  styles: `
    .shade {
      position: absolute;
      z-index: 20;
      inset: 0;
      background: rgb(0 0 0 / 30%);
    }

    app-info-card ion-button {
      margin: -12px -10px;
    }

    ion-footer p {
      margin: var(--space-2) var(--space-4) 0;
      color: var(--text-muted);
      font-size: var(--text-xs);
    }
  `,
})
export class WorkDetailPage {
  private readonly userService = inject(UserService);
  private readonly injector = inject(Injector);
  protected readonly opened = inject(OpenWork);
  protected readonly actions = inject(WorkActions);
  protected readonly fast = inject(FastActions);
  protected readonly selectedTab = signal('properties');
  private readonly properties = viewChild(Facts);
  private readonly chat = viewChild<Chat>('chat');

  protected readonly shown = computed(() => {
    const work = this.opened.work();
    if (!work) return undefined;
    const context = this.opened.context();
    const rows = this.opened.isSettled() ? actionRows(work, context) : [];
    return {
      work,
      time: timeText(work.createTime),
      label: this.labelOf(work),
      items: workItems(work),
      properties: propertyRows(work, context, this.actions),
      buttons: rows.flat(),
      nextStep: nextStep(rows),
      bookingTimeChange: mainAction(work, context)?.bookingTimeChange,
    };
  });

  protected readonly tabs = tabs;
  protected readonly WendroRight = WendroRight;
  protected readonly ellipsisHorizontal = ellipsisHorizontal;
  protected readonly star = star;
  protected readonly starOutline = starOutline;

  constructor() {
    onPageOpen(({ workId = '', type }) => {
      this.selectedTab.set(type === 'toChat' ? 'chat' : 'properties');
      this.opened.open(workId);
      // The notice of a new message may come while the order is open.
      if (type === 'toChat') void this.chat()?.refresh();
    });
    onTopic(WorkTopics.WorkDetailPageChanged, () => this.opened.loadData());
    this.actions.missing.pipe(takeUntilDestroyed()).subscribe((label) => this.showProperty(label));
  }

  private showProperty(label: string): void {
    this.selectedTab.set('properties');
    afterNextRender(() => this.properties()?.show(label), { injector: this.injector });
  }

  protected async refresh(pull: Indicator): Promise<void> {
    await this.opened.refresh();
    await pull.target.complete();
  }

  /** A service company sees a failed check in place of the state. */
  private labelOf({ workStatus, workStatusName, ...checks }: WorkDetail): InfoLabel {
    const failed = checks.finishCheckStatus === 3 || checks.feeCheckStatus === 3;
    return failed && this.userService.currentCorp().serviceProvider === 'Y'
      ? { text: '审核不通过', state: WorkStatus.RETURNED }
      : { text: workStatusName, state: workStatus };
  }
}
