import { inject, Service } from '@angular/core';
import type { Params } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '../../../environments/environment';
import { NativeService } from '../../platform/native.service';
import { Push, type PushExtras } from '../../platform/push/push';
import { keepsForms } from '../pages/leave-page';
import { MessageDataService } from './message-data.service';

const retryEvery = 10_000;
const mostFailures = 10;
const workChatEnding = '沟通记录有更新';

/** Pushed messages and notifications. */
@Service()
export class JPushService {
  private readonly native = inject(NativeService);
  private readonly nav = inject(NavController);
  private readonly messages = inject(MessageDataService);
  private readonly alias = new Registration();
  private readonly tag = new Registration();
  private readonly tags = [environment.jPush_environment_tag];
  /** The ids of the work orders with news in their chat, by work code. */
  private readonly workChats = new Map<string, string>();
  private notices = 0;

  async init(): Promise<void> {
    try {
      await Push.addListener(
        'received',
        ({ extras }) => extras && this.handleReceiveMessage(extras),
      );
      await Push.addListener('opened', ({ text }) => this.openNotification(text));
      await Push.init({ debug: !environment.production });
      this.regJPushWithTag();
    } catch (error) {
      // A shell without the plug-in ends here, too.
      console.error(error);
    }
  }

  /** From now on the phone gets what is sent to this user. */
  regJPushWithAlias(userId: string): void {
    // The last user's sign-out has taken the tag away.
    this.regJPushWithTag();
    void this.alias.start(() => Push.setAlias({ alias: userId }));
  }

  /** The phone no longer gets what is sent to this user. */
  unRegJPush(userId: string): void {
    this.alias.reset();
    this.tag.reset();
    Push.deleteTags({ tags: this.tags }).catch(console.error);
    Push.deleteAlias({ alias: userId }).catch(console.error);
  }

  /** The number on the app's icon, which Android counts by itself. */
  setBadge(count: number): void {
    if (this.native.isIos()) Push.setBadge({ count }).catch(console.error);
  }

  private regJPushWithTag(): void {
    void this.tag.start(() => Push.setTags({ tags: this.tags }));
  }

  private handleReceiveMessage(extras: PushExtras): void {
    if (extras['type'] === 'CHAT') this.workChats.set(extras['workCode'], extras['workId']);
    else void this.messages.receiveNewMessage(extras);
  }

  private openNotification(text: string): void {
    Push.clearNotifications().catch(console.error);
    if (!text.endsWith(workChatEnding)) {
      void this.lead('/home/message');
      return;
    }
    // Five characters stand before the work code.
    const workId = this.workChats.get(text.slice(5, -workChatEnding.length));
    if (!workId) return;
    // With the same address as before, a page that is already open wouldn't notice.
    void this.lead('/wendro/work-detail', { workId, type: 'toChat', notice: ++this.notices });
  }

  private async lead(page: string, queryParams?: Params): Promise<void> {
    // The user has to answer the agreement first.
    if (document.querySelector('app-protocol-confirm')) return;
    const sheet = document.querySelector<HTMLIonActionSheetElement>('ion-action-sheet');
    await this.nav.navigateForward(page, { queryParams, info: keepsForms });
    // An open action sheet belongs to the page before, and would stay in front of this one.
    void sheet?.dismiss();
  }
}

/** Asks the push service until it agrees or has refused too often. */
class Registration {
  private failures = 0;
  private job = 0;

  async start(register: () => Promise<void>): Promise<void> {
    const job = ++this.job;
    do {
      try {
        return await register();
      } catch (refusal) {
        console.warn('push service:', refusal);
        this.failures++;
      }
      await new Promise((resolve) => setTimeout(resolve, retryEvery));
    } while (job === this.job && this.failures < mostFailures);
  }

  /** Ends the asking, and starts counting anew. */
  reset(): void {
    this.job++;
    this.failures = 0;
  }
}
