import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import type { SmsCountdown } from '../shared/controls/sms-countdown';

/** Stands at the end of a form's row: `<app-sms-code-button slot="end" [countdown]="countdown" />` */
@Component({
  selector: 'app-sms-code-button',
  imports: [IonButton],
  template: `
    <ion-button
      fill="clear"
      [color]="countdown().count() ? 'medium' : 'primary'"
      [disabled]="countdown().send.busy()"
      (click)="countdown().getCaptcha()"
    >
      {{ countdown().count() ? countdown().count() + 's后重试' : '获取验证码' }}
    </ion-button>
  `,
  // Leaves room for the eleven digits on a narrow phone.
  styles: `
    :host {
      margin-inline-start: 8px !important;
    }
    ion-button {
      --padding-start: 0;
    }
  `,
})
export class SmsCodeButton {
  readonly countdown = input.required<SmsCountdown>();
}
