import { inject, Service, signal } from '@angular/core';
import { Device } from '../../platform/device';
import { MessageService } from '../pages/message.service';
import { withTimeout } from '../pages/waiting';
import { tryNow } from '../server/next-try';
import type { CallOptions } from '../server/server';
import { TokenService } from '../server/token.service';
import { AutoLoginService } from './auto-login.service';
import { UserService } from './user.service';

/** A bad network may not hold back a screen for longer; the work goes on behind it. */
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
   * Whether the server has told of the user, his corporations and rights what it tells, at least for
   * which corporation he works.
   */
  readonly loaded = signal(false);
  /** Whether the screens had to open without them: nobody knows when they will come. */
  readonly isLate = signal(false);
  /** Set while they are on their way. */
  readonly loading = signal<{ session: number; done: Promise<void> } | undefined>(undefined);

  async init(): Promise<void> {
    const device = this.device.init().catch(console.error);
    if (!this.tokens.get().token) return;
    await device;
    await this.wait(this.renew());
  }

  private async renew(): Promise<void> {
    const answered = await this.autoLogin.refresh();
    // When that took long, a screen may have loaded them by now.
    const completed = this.complete();
    // Without a network they won't come soon, and the first screen needn't wait.
    if (answered) await completed;
  }

  /** Loads them for the screens that follow. */
  async initData(): Promise<void> {
    this.loaded.set(false);
    await this.wait(this.load());
  }

  private async wait(work: Promise<void>): Promise<void> {
    await withTimeout(work, patience);
    this.isLate.set(!this.loaded());
  }

  /** Asks once more for what the server has refused; what got lost is asked for anyway. */
  async complete(): Promise<void> {
    if (!this.loaded() || this.userService.isPartial) await this.load();
  }

  /** For what the server finds by the user's corporation; also true when he has none. */
  async isCorpKnown(options?: CallOptions): Promise<boolean> {
    return !!this.userService.currentCorp().corpId || this.isComplete(options);
  }

  /**
   * For what depends on the user's rights: whether they are known. He is told when they still aren't;
   * what is `needed` waits for them.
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
    this.userService.isPartial = false;
    const user = this.userService.init();
    const answers = Promise.all([user, this.userService.initCustomCorps(user)]).catch(
      console.error,
    );
    const done = answers.then(() => {
      if (session !== this.tokens.session) return;
      this.loaded.set(!!this.userService.corpId() || !this.userService.isPartial);
      this.loading.set(undefined);
    });
    this.loading.set({ session, done });
    return done;
  }
}
