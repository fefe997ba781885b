import { Component, inject, signal, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { pageLeave } from '../../core/pages/leave-page';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { onPageOpen } from '../../core/pages/page-open';
import { Deliveries } from '../../core/sending/deliveries';
import { nowTrue } from '../../core/sending/delivery';
import { Server } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { SmsCodeEntry } from '../../shared/controls/sms-code-entry';
import { PageHeader } from '../../shared/pages/page-header';

/** The code that was sent to the new number proves whose it is; its last digit makes the change. */
@Component({
  selector: 'app-send-sms',
  imports: [IonContent, PageHeader, SmsCodeEntry],
  template: `
    <ion-header pageTitle="输入验证码" />
    <ion-content>
      <app-sms-code-entry [mobile]="mobile()" (complete)="updateMobile($event)" />
    </ion-content>
  `,
})
export class MobileCodePage {
  private readonly leave = pageLeave();
  private readonly server = inject(Server);
  private readonly deliveries = inject(Deliveries);
  private readonly messages = inject(MessageService);
  private readonly userService = inject(UserService);
  private readonly codeEntry = viewChild.required(SmsCodeEntry);
  protected readonly mobile = signal('');

  constructor() {
    onPageOpen(({ mobile = '' }) => this.mobile.set(mobile));
  }

  ionViewDidEnter(): void {
    void this.codeEntry().sendSmCode();
  }

  protected readonly updateMobile = once(async (smsCode: string) => {
    const mobile = this.mobile();
    const corpId = this.userService.corpId() ?? '';
    const path = '/api/uas/account/updateMobile';
    const isChanged = await this.deliveries.run(
      `${path} ${mobile}`,
      mobile,
      async (_, options) =>
        (await this.server.post(path, { mobile, corpId, smsCode }, options)) && true,
      nowTrue(async (_, options) => {
        const user = (await this.userService.account(options))?.data;
        return user && user.mobile === mobile;
      }),
    );
    if (!isChanged) return;
    void this.messages.presentToast('修改成功！');
    this.userService.change({ mobile });
    await this.leave('/my/user-info');
  });
}
