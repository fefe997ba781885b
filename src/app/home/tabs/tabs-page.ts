import {
  Component,
  DestroyRef,
  effect,
  EnvironmentInjector,
  inject,
  signal,
  untracked,
} from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabButton } from '@ionic/angular/ion-tab-button';
import { IonTabs } from '@ionic/angular/ion-tabs';
import {
  chatbubbleEllipses,
  chatbubbleEllipsesOutline,
  grid,
  gridOutline,
  home,
  homeOutline,
  person,
  personOutline,
} from 'ionicons/icons';
import { DbService } from '../../core/inbox/db.service';
import { MessageDataService } from '../../core/inbox/message-data.service';
import { JPushService } from '../../core/inbox/push.service';
import { onPageReturn } from '../../core/pages/page-open';
import { BaiduMapService } from '../../core/place/map.service';
import { StartupService } from '../../core/session/startup.service';
import { UserService } from '../../core/session/user.service';
import { onPause, onResume } from '../../platform/app-state';
import { NativeService } from '../../platform/native.service';
import { CheckService } from '../../sign-in/protocol/check.service';
import { ProtocolService } from '../../sign-in/protocol/protocol.service';
import { HomeCounts } from './home-counts';

/** After a break of this length, what the app shows of the orders counts as old. */
const longBreak = 1_800_000;

/** The home's frame: the bar with the four tabs. What a signed-in user needs starts with it. */
@Component({
  selector: 'app-tabs',
  imports: [IonBadge, IonIcon, IonLabel, IonTabBar, IonTabButton, IonTabs],
  template: `
    <ion-tabs (ionTabsDidChange)="selectedTab.set($event.tab)">
      <ion-tab-bar slot="bottom">
        @for (tab of tabs; track tab.name) {
          <ion-tab-button [tab]="tab.name">
            <ion-icon [icon]="tab.name === selectedTab() ? tab.selectedIcon : tab.icon" />
            @if (tab.name === 'message' && unReadMsgCount()) {
              <ion-badge>{{ unReadMsgCount() }}</ion-badge>
            }
            <ion-label>{{ tab.label }}</ion-label>
          </ion-tab-button>
        }
      </ion-tab-bar>
    </ion-tabs>
  `,
})
export class TabsPage {
  private readonly protocolService = inject(ProtocolService);
  private readonly checkService = inject(CheckService);
  private readonly messageData = inject(MessageDataService);
  private readonly push = inject(JPushService);
  private readonly db = inject(DbService);
  private readonly map = inject(BaiduMapService);
  private readonly native = inject(NativeService);
  private readonly userService = inject(UserService);
  private readonly counts = inject(HomeCounts);

  protected readonly tabs = [
    { name: 'main', label: '首页', icon: homeOutline, selectedIcon: home },
    { name: 'wendro', label: '工作台', icon: gridOutline, selectedIcon: grid },
    {
      name: 'message',
      label: '消息',
      icon: chatbubbleEllipsesOutline,
      selectedIcon: chatbubbleEllipses,
    },
    { name: 'my', label: '我的', icon: personOutline, selectedIcon: person },
  ];
  protected readonly selectedTab = signal('');
  protected readonly unReadMsgCount = this.messageData.unReadMsgCount$;

  constructor() {
    // An effect of the page's own would pause while another page covers it.
    const badge = effect(() => this.push.setBadge(this.unReadMsgCount()), {
      injector: inject(EnvironmentInjector),
    });
    inject(DestroyRef).onDestroy(() => badge.destroy());

    // The numbers may be those of the last user.
    this.counts.clear();
    // The server is asked for the user by his number, and a first password needs his phone's.
    whenKnown(
      () => this.userService.userInfo().userId,
      () => void this.checkAccount(),
    );
    this.map.uploadLocationInterval();
    void this.messageData.pullUnSendMsg();
    if (this.native.isMobile()) this.openMessages();
    const startup = inject(StartupService);
    // A new user gets his first corporation later.
    const awaited = startup.loaded() ? this.userService.corpId : startup.loaded;
    if (!awaited()) whenKnown<unknown>(awaited, () => this.counts.startOver());
    onPageReturn(() => void startup.complete());
    this.renewAfterBreaks();
  }

  /** The phone may keep the app open overnight: by then today's orders are others. */
  private renewAfterBreaks(): void {
    let leftAt = Date.now();
    const stops = [
      onPause(() => (leftAt = Date.now())),
      onResume(() => {
        if (Date.now() - leftAt < longBreak) return;
        this.counts.renew();
        void this.messageData.pullUnSendMsg();
      }),
    ];
    inject(DestroyRef).onDestroy(() => stops.forEach((stop) => stop()));
  }

  /** New protocols come first; the password is checked when they are signed. */
  private async checkAccount(): Promise<void> {
    if ((await this.protocolService.checkProtocol()) === false) {
      await this.checkService.checkPassword();
    }
  }

  /** The phone keeps each user's messages in a database of his own, which needs no network. */
  private openMessages(): void {
    if (!this.userService.userId()) console.error('用户信息不存在,无法处理依赖用户信息的操作');
    whenKnown(
      () => this.userService.userId(),
      (userId) => {
        this.push.regJPushWithAlias(userId);
        void this.db.init(userId);
        void this.messageData.countUnread();
      },
    );
  }
}

/** On a weak network the page opens before the user's data has come. */
function whenKnown<Value>(read: () => Value | undefined, run: (value: Value) => void): void {
  const waiting = effect(() => {
    const value = read();
    if (!value) return;
    waiting.destroy();
    untracked(() => run(value));
  });
}
