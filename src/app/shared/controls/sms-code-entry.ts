import { Component, inject, input, output, viewChild } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { IonButton } from '@ionic/angular/ion-button';
import { LoadingController } from '@ionic/angular/loading-controller';
import { PinCodeInput } from './pin-code-input';
import { SmsCountdown } from './sms-countdown';

/**
 * Sends a code to a number and takes it from the user; gives it with `complete`.
 * The page calls `sendSmCode` in its `ionViewDidEnter`.
 */
@Component({
  selector: 'app-sms-code-entry',
  imports: [IonButton, PinCodeInput],
  template: `
    <h1>输入验证码</h1>
    <p>验证码已发送至 +86 {{ mobile() }}</p>
    <vek-pin-code-input (complete)="complete.emit($event)" />
    @if (countdown.count(); as nextTime) {
      <p class="wait">{{ nextTime }} 秒后重新获取验证码</p>
    } @else {
      <ion-button fill="clear" color="warning" (click)="retrySendSms()">
        收不到验证码点这里
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: var(--space-4);
    }
    h1 {
      margin: 0 0 var(--space-2);
      font-size: var(--text-xl);
      font-weight: 600;
    }
    p {
      margin: 0 0 var(--space-4);
      color: var(--text-muted);
    }
    .wait,
    ion-button {
      min-height: 44px;
      margin: var(--space-4) 0 0;
      line-height: 44px;
    }
    ion-button {
      --padding-start: 0;
    }
  `,
})
export class SmsCodeEntry {
  readonly mobile = input.required<string>();
  readonly complete = output<string>();

  private readonly actionSheets = inject(ActionSheetController);
  private readonly loadings = inject(LoadingController);
  private readonly codeInput = viewChild.required(PinCodeInput);
  protected readonly countdown = new SmsCountdown({ mobile: this.mobile, from: 60, busy: true });

  async sendSmCode(): Promise<void> {
    await this.countdown.send();
    // The overlay holds the focus until it has closed.
    await (await this.loadings.getTop())?.onDidDismiss();
    this.codeInput().setFocus();
  }

  protected async retrySendSms(): Promise<void> {
    const sheet = await this.actionSheets.create({
      buttons: [
        { text: '重新获取验证码', role: 'send' },
        { text: '取消', role: 'cancel' },
      ],
    });
    const closed = sheet.onDidDismiss();
    await sheet.present();
    if ((await closed).role === 'send') await this.sendSmCode();
  }
}
