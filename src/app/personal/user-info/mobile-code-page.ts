import { Component, inject, signal, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { pageLeave } from '../../core/leave-page';
import { MessageService } from '../../core/message.service';
import { once } from '../../core/once';
import { onPageOpen } from '../../core/page-open';
import { Server } from '../../core/server';
import type { UserInfo } from '../../core/user';
import { UserService } from '../../core/user.service';
import { PageHeader } from '../../shared/page-header';
import { SmsCodeEntry } from '../../shared/sms-code-entry';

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
    const { corpId = '' } = this.userService.currentCorp();
    // A code serves once: sent again, it would be refused although the number has changed.
    const found = async () => {
      const reply = await this.server.get<UserInfo>('/api/uas/account/info');
      return reply?.data && (reply.data.mobile === mobile ? {} : null);
    };
    const change = { mobile, corpId, smsCode };
    const reply = await this.server.post('/api/uas/account/updateMobile', change, {
      busy: true,
      found,
    });
    if (!reply) return;
    void this.messages.presentToast('修改成功！');
    this.userService.change({ mobile });
    await this.leave('/my/user-info');
  });
}
