import { inject, Service } from '@angular/core';
import { Device } from '../platform/device';
import { AutoLoginService } from './auto-login.service';
import { TokenService } from './token.service';
import { UserService } from './user.service';

/** A bad network may not hold back the first screen longer than this. */
const patience = 10_000;

/** What happens before the first screen. */
@Service()
export class StartupService {
  private readonly device = inject(Device);
  private readonly tokens = inject(TokenService);
  private readonly autoLogin = inject(AutoLoginService);
  private readonly userService = inject(UserService);

  async init(): Promise<void> {
    const device = this.device.init().catch(console.error);
    if (!this.tokens.get().token) return;
    await device;
    const loaded = this.autoLogin.refresh().then(() => this.initData());
    await Promise.race([loaded, new Promise((resolve) => setTimeout(resolve, patience))]);
  }

  /** Loads the user, his corporations and rights; goes on whatever fails. */
  async initData(): Promise<void> {
    const user = this.userService.init();
    await Promise.all([user, this.userService.initCustomCorps(user)]).catch(console.error);
  }
}
