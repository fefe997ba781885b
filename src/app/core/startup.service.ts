import { inject, Service, signal } from '@angular/core';
import { Device } from '../platform/device';
import { AutoLoginService } from './auto-login.service';
import { TokenService } from './token.service';
import { UserService } from './user.service';

/** A bad network may not hold back the first screen longer than this. */
const patience = 10_000;
const askAgainAfter = 15_000;

/** What happens before the first screen. */
@Service()
export class StartupService {
  private readonly device = inject(Device);
  private readonly tokens = inject(TokenService);
  private readonly autoLogin = inject(AutoLoginService);
  private readonly userService = inject(UserService);

  /** Whether the user, his corporations and rights have all come. */
  readonly loaded = signal(false);

  async init(): Promise<void> {
    const device = this.device.init().catch(console.error);
    if (!this.tokens.get().token) return;
    await device;
    const loaded = this.autoLogin.refresh().then(() => this.initData());
    await Promise.race([loaded, new Promise((resolve) => setTimeout(resolve, patience))]);
  }

  /** Loads them; goes on whatever fails, and asks again later. */
  async initData(): Promise<void> {
    this.loaded.set(false);
    const user = this.userService.init();
    const answers = [user, this.userService.initCustomCorps(user)];
    const came = await Promise.all(answers).catch(console.error);
    this.loaded.set(!!came?.every(Boolean));
    if (!this.loaded() && this.tokens.get().token) {
      setTimeout(() => void this.initData(), askAgainAfter);
    }
  }
}
