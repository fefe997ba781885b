import { Component, inject, signal, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { once } from '../core/pages/once';
import { onPageOpen } from '../core/pages/page-open';
import { LoginService } from '../core/session/login.service';
import { SmsCodeEntry } from '../shared/controls/sms-code-entry';
import { PageHeader } from '../shared/pages/page-header';

/** Signs in a number that is already known. */
@Component({
  selector: 'page-sms-login',
  imports: [IonContent, PageHeader, SmsCodeEntry],
  template: `
    <ion-header pageTitle="" />
    <ion-content>
      <app-sms-code-entry [mobile]="mobile()" (complete)="smsLoginSubmit($event)" />
    </ion-content>
  `,
})
export class SmsLoginPage {
  private readonly loginService = inject(LoginService);
  private readonly codeEntry = viewChild.required(SmsCodeEntry);
  protected readonly mobile = signal('');

  constructor() {
    onPageOpen(({ mobile = '' }) => this.mobile.set(mobile));
  }

  ionViewDidEnter(): void {
    void this.codeEntry().sendSmCode();
  }

  protected readonly smsLoginSubmit = once((smsCode: string) =>
    this.loginService.loginBySmsCode(this.mobile(), smsCode),
  );
}
