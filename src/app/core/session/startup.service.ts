import { inject, Service, signal } from '@angular/core';
import { Device } from '../../platform/device';
import { MessageService } from '../pages/message.service';
import { withTimeout } from '../pages/waiting';
import { tryNow } from '../server/next-try';
import type { CallOptions } from '../server/server';
import { TokenService } from '../server/token.service';
import { AutoLoginService } from './auto-login.service';
import { UserService } from './user.service';

/** On a bad network, the screens open after this time, and the work goes on behind them. */
const patience = 10_000;

/** What happens before the first screen. */
@Service()
export class StartupService {
  private readonly device = inject(Device);
  private readonly tokens = inject(TokenService);
  private readonly autoLogin = inject(AutoLoginService);
  private readonly userService = inject(UserService);
  private readonly messages = inject(MessageService);

  /**
   * Whether the user, his corporations and his rights are loaded. If the server has refused a part of them,
   * the corporation for which he works is enough.
   */
  readonly loaded = signal(false);
  /** Whether the screens had to open before all was loaded. */
  readonly isLate = signal(false);
  /** The load that is under way. */
  readonly loading = signal<{ session: number; done: Promise<void> } | undefined>(undefined);

  async init(): Promise<void> {
    // A pull on any page brings what the server has refused so far.
    addEventListener('ionRefresh', () => void this.complete(), true);
    const device = this.device.init().catch(console.error);
    if (!this.tokens.get().token) return;
    await device;
    await this.wait(this.renew());
  }

  private async renew(): Promise<void> {
    const answered = await this.autoLogin.refresh();
    // A screen may have loaded the user meanwhile: `complete` then does nothing.
    const completed = this.complete();
    // Without a network he won't come soon, and the first screen needn't wait for him.
    if (answered) await completed;
  }

  /** Loads the user, his corporations and rights for the screens that follow. */
  async initData(): Promise<void> {
    this.loaded.set(false);
    await this.wait(this.load());
  }

  private async wait(work: Promise<void>): Promise<void> {
    await withTimeout(work, patience);
    this.isLate.set(!this.loaded());
  }

  /**
   * Asks once more for what the server has refused, and whether a user without a corporation has one by now.
   * What got lost is asked for again anyway.
   */
  async complete(): Promise<void> {
    const { corpId, isPartial } = this.userService;
    if (!this.loaded() || isPartial || !corpId()) await this.load();
  }

  /**
   * Whether it is known for which corporation the user works, or that he has none. If not, it is asked for
   * at once, and this waits a while for the answer.
   */
  async isCorpKnown(): Promise<boolean> {
    const isKnown = () => !!this.userService.corpId() || this.loaded();
    if (isKnown()) return true;
    tryNow();
    await withTimeout(this.load(), patience);
    return isKnown();
  }

  /**
   * Whether the user's rights are known, for what depends on them. If not, they are asked for, and he is
   * told when they don't come. With `needed` this waits until they do.
   */
  async isComplete({ needed, lost }: CallOptions = {}): Promise<boolean> {
    if (this.loaded()) return true;
    tryNow();
    await this.messages.loadingWhile(this.initData());
    if (this.loaded()) return true;
    this.messages.tellLost();
    lost?.();
    if (needed) await this.complete();
    return this.loaded();
  }

  private load(): Promise<void> {
    const { session } = this.tokens;
    const loading = this.loading();
    if (loading?.session === session) return loading.done;
    const answered = this.userService.load().catch(console.error);
    const done = answered.then(() => {
      if (session !== this.tokens.session) return;
      this.loaded.set(!!this.userService.corpId() || !this.userService.isPartial);
      this.loading.set(undefined);
      // Some calls may have waited in vain for the corporation.
      if (this.loaded()) tryNow();
    });
    this.loading.set({ session, done });
    return done;
  }
}
