import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCard } from '@ionic/angular/ion-card';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonText } from '@ionic/angular/ion-text';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import {
  chevronDownOutline,
  chevronUpOutline,
  createOutline,
  hardwareChipOutline,
  peopleOutline,
} from 'ionicons/icons';
import { WorkStatusGroups, WorkTopics } from '../../core/orders/work-order';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { Overlays } from '../../core/pages/overlays';
import { PagedList } from '../../core/records/paged-list';
import { onTopic } from '../../core/records/topics';
import { TokenService } from '../../core/server/token.service';
import { Access } from '../../core/session/access';
import { DeviceRight } from '../../core/session/right-codes';
import { StartupService } from '../../core/session/startup.service';
import { UserService } from '../../core/session/user.service';
import { today } from '../../core/texts/today';
import { PagedContent } from '../../shared/lists/paged-content';
import { RowPage } from '../../shared/lists/row-page';
import { WorkItem } from '../../work/lists/work-item';
import { WendroService } from '../../work/wendro.service';
import type { WorkRow } from '../../work/work-record';
import { Banner } from './banner';
import { HomePageChanged } from './home-counts';
import { WorkCreation } from './work-creation';

/** What waits for the user, and what has been finished lately. */
@Component({
  selector: 'app-main',
  imports: [
    Banner,
    IonButton,
    IonButtons,
    IonCard,
    IonHeader,
    IonIcon,
    IonLabel,
    IonSegment,
    IonSegmentButton,
    IonText,
    IonToolbar,
    PagedContent,
    RowPage,
    WorkItem,
  ],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          @if (currentCorp().corpId) {
            <ion-button color="dark" strong (click)="chooseCorp($event)">
              {{ currentCorp().shortName }}
              <ion-icon
                slot="end"
                size="small"
                [icon]="chooseCorp.busy() ? chevronUpOutline : chevronDownOutline"
              />
            </ion-button>
          }
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <!-- The content itself renews the list that is shown. -->
    <ion-content [pagedList]="shown().works" (ionRefresh)="renewOthers()">
      <ion-card>
        <app-banner />
        <div class="tiles" style="--columns: 4">
          @for (entry of menuList(); track entry.name) {
            <button [class.text]="!entry.icon" (click)="entry.open($event)">
              @if (entry.icon) {
                <ion-icon [icon]="entry.icon" />
              }
              <span>{{ entry.name }}</span>
            </button>
          }
        </div>
      </ion-card>
      <ion-card>
        <ion-segment
          [swipeGesture]="false"
          [value]="selectedTab()"
          (ionChange)="selectedTab.set($event.detail.value)"
        >
          @for (tab of tabs; track tab.key) {
            <ion-segment-button [value]="tab.key">
              <ion-label>
                {{ tab.name }} <ion-text color="warning">{{ tab.works.total() }}</ion-text>
              </ion-label>
            </ion-segment-button>
          }
        </ion-segment>
        @if (!userInfo().userId && !isSignedIn()) {
          <p class="empty">请先登录哦～</p>
        }
        @for (works of shown().works.pages(); track $index) {
          <app-row-page>
            @for (work of works; track work.workId) {
              <vek-work-item lines [work]="work" (click)="toWorkDetail($event)" />
            }
          </app-row-page>
        } @empty {
          @if (shown().works.total() === 0) {
            <p class="empty">您还没有相关单哦～</p>
          }
        }
      </ion-card>
    </ion-content>
  `,
  styles: `
    .tiles {
      padding-top: var(--space-1);
    }
    .text {
      justify-content: center;
      color: var(--ion-color-primary);
      font-size: var(--text-sm);
      font-weight: 600;
      white-space: pre-line;
    }
  `,
})
export class MainPage {
  private readonly access = inject(Access);
  private readonly userService = inject(UserService);
  private readonly wendro = inject(WendroService);
  private readonly creation = inject(WorkCreation);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly startup = inject(StartupService);
  private readonly messages = inject(MessageService);
  private readonly tokens = inject(TokenService);

  protected readonly chevronDownOutline = chevronDownOutline;
  protected readonly chevronUpOutline = chevronUpOutline;
  protected readonly userInfo = this.userService.userInfo;
  protected readonly currentCorp = this.userService.currentCorp;

  protected readonly menuList = computed(() =>
    [
      {
        name: '新建工单',
        icon: createOutline,
        open: (tap: Event) => this.creation.createWork(tap),
      },
      {
        name: '设备查询',
        icon: hardwareChipOutline,
        right: DeviceRight.DEVICE_INFO,
        open: () => this.open('/device/device-info'),
      },
      {
        name: '服务网点',
        icon: peopleOutline,
        open: () => this.open('/wendro/service-branch/list'),
      },
      { name: '查看\n更多', open: () => this.open('/more') },
    ].filter(({ right }) => !right || this.access.can(right)),
  );

  protected readonly tabs = [
    {
      key: 'todo',
      name: '待处理',
      works: new PagedList<WorkRow>((pager, options) =>
        this.wendro.queryUserTodoWork({ workStatuses: '', ...pager }, options),
      ),
    },
    { key: 'todayClose', name: '今日完工', works: this.finished(2) },
    { key: 'monthClose', name: '本月完工', works: this.finished(3) },
  ];
  /** The corporation whose orders the lists hold. */
  private listed?: string;
  protected readonly selectedTab = signal<string | number | undefined>('todo');
  protected readonly shown = computed(
    () => this.tabs.find(({ key }) => key === this.selectedTab()) ?? this.tabs[0],
  );

  /** Counts whatever may have changed the lists. */
  private readonly changes = signal(0);

  constructor() {
    onTopic(HomePageChanged, () => this.loadData());
    // An order may have been opened from here.
    onTopic(WorkTopics.WorkListPageChanged, () => this.renew());
    // While another page covers the home, this waits.
    effect(() => {
      this.changes();
      today();
      untracked(() => this.reload());
    });
  }

  private finished(queryScope: number) {
    const workStatuses = WorkStatusGroups.finishedWorkStatusList.join();
    return new PagedList<WorkRow>((pager, options) =>
      this.wendro.query({ workStatuses, queryScope, ...pager }, options),
    );
  }

  private loadData(): void {
    this.selectedTab.set('todo');
    this.renew();
  }

  private renew(): void {
    this.changes.update((count) => count + 1);
  }

  private reload(): void {
    const corpId = this.userService.corpId();
    const clear = corpId !== this.listed;
    this.listed = corpId;
    // The start has waited for the corporation long enough: the lists come by themselves once it is known.
    const isKnown = !!this.currentCorp().corpId || this.startup.loaded();
    const isLate = this.startup.isLate();
    for (const { works } of this.tabs) {
      if (isKnown) void works.reload({ clear });
      else {
        works.waiting.set(!isLate);
        works.failed.set(isLate);
      }
    }
    if (!isKnown && isLate) this.messages.tellLost();
  }

  protected isSignedIn(): boolean {
    return !!this.tokens.get().token;
  }

  protected renewOthers(): void {
    for (const tab of this.tabs) if (tab !== this.shown()) void tab.works.reload();
  }

  protected readonly chooseCorp = once(async (event: Event) => {
    const { SelectCorp } = await import('./select-corp');
    const options = { event, translucent: true, cssClass: 'popover-full-width' };
    await this.overlays.openPopover(SelectCorp, {}, options);
  });

  protected toWorkDetail({ workId }: WorkRow): void {
    void this.nav.navigateForward('/wendro/work-detail', { queryParams: { workId } });
  }

  private open(page: string): void {
    void this.nav.navigateForward(page);
  }
}
