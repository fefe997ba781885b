import { DestroyRef, inject, signal } from '@angular/core';
import type { Check } from '../../core/forms/first-failure';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { LoginService } from '../../core/session/login.service';

export interface SmsCountdownOptions {
  mobile: () => string;
  /** Seconds until another code may be asked for. */
  from: number;
  /** Finds what is wrong with the number, which the user reads when he asks for a code. */
  check?: Check;
  /** Shows the loading overlay meanwhile. */
  busy?: boolean;
}

/** Sends SMS codes, and counts the seconds until another one may be asked for. */
export class SmsCountdown {
  private readonly loginService = inject(LoginService);
  private readonly messages = inject(MessageService);
  private timer?: ReturnType<typeof setInterval>;

  /** Seconds left; 0 when a code may be asked for. */
  readonly count = signal(0);

  constructor(private readonly options: SmsCountdownOptions) {
    inject(DestroyRef).onDestroy(() => clearInterval(this.timer));
  }

  /** For the user's tap: does nothing while the seconds run. */
  async getCaptcha(): Promise<void> {
    const failure = this.options.check?.();
    if (failure) await this.messages.presentToast(failure);
    else if (!this.count()) await this.send();
  }

  readonly send = once(async () => {
    const { mobile, busy } = this.options;
    if (await this.loginService.sendSmsCode(mobile(), busy)) this.countTime();
  });

  private countTime(): void {
    // By the clock, since timers sleep while the user reads the message in another app.
    const end = Date.now() + this.options.from * 1000;
    const tick = () => {
      this.count.set(Math.max(0, Math.round((end - Date.now()) / 1000)));
      if (!this.count()) clearInterval(this.timer);
    };
    clearInterval(this.timer);
    this.timer = setInterval(tick, 1000);
    tick();
  }
}
