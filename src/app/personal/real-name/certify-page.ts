import { Component, inject } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { FormValidators } from '../../core/forms/form-validators';
import { pageLeave } from '../../core/pages/leave-page';
import { MessageService } from '../../core/pages/message.service';
import { newIn } from '../../core/sending/delivery';
import { unstoredDraft } from '../../core/sending/form-draft';
import { submission } from '../../core/sending/submission';
import { Server } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { FormCheck } from '../../shared/forms/form-check';
import { PageHeader } from '../../shared/pages/page-header';
import { TextRow } from '../../shared/rows/text-row';
import type { Identity, UserRealInfo } from './user-real-info';

const { atMost, matches, rule } = FormValidators;

/** With the date of birth in its middle: 15 digits, or 18 of which the last may be an X. */
export const idCardPattern =
  /^(\d{8}(0\d|10|11|12)([0-2]\d|30|31)\d{3}|\d{6}(18|19|20)\d{2}(0\d|10|11|12)([0-2]\d|30|31)\d{3}[\dXx])$/;

/** Proves who the user is by his identity card. */
@Component({
  selector: 'app-certify-idcard',
  imports: [IonButton, IonContent, IonList, PageHeader, TextRow],
  template: `
    <ion-header pageTitle="身份证实名认证" />
    <ion-content>
      <ion-list inset class="form">
        <app-text-row
          label="姓名"
          required
          hint="请输入姓名"
          [control]="form.controls.realname"
          [max]="20"
        />
        <app-text-row
          label="身份证号"
          required
          hint="请输入身份证号"
          takes="number"
          [control]="form.controls.idcard"
          [max]="18"
        />
      </ion-list>
      <div class="actions">
        <ion-button [disabled]="submit.busy()" (click)="submit()">提交</ion-button>
      </div>
    </ion-content>
  `,
})
export class CertifyPage {
  private readonly leave = pageLeave();
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);
  private readonly userService = inject(UserService);

  protected readonly form = inject(NonNullableFormBuilder).group({
    realname: ['', [rule('请输入姓名！'), atMost(20, '姓名不能超过20个字符！')]],
    idcard: ['', [rule('请输入身份证号！'), matches(idCardPattern, '身份证号格式不正确！')]],
  });

  private readonly draft = unstoredDraft();

  protected readonly submit = submission(this.draft, {
    check: () => this.check.passes(this.form),
    read: (): Identity => {
      const { idcard: idCard, realname: username } = this.form.getRawValue();
      return { idCard, username };
    },
    send: async (identity, options) =>
      (await this.server.post('/api/uas/account/certify/id-card', identity, options)) && true,
    proof: () =>
      newIn(
        async (_, options) => {
          const reply = await this.server.get<UserRealInfo>('/api/uas/user-real/get', options);
          return reply && (reply.data?.idCard ? [reply.data] : []);
        },
        ({ idCard }) => idCard,
        () => true,
      ),
    // What only a certified user may do is open to him from now on.
    taken: () => void this.userService.init(),
    next: () => {
      void this.messages.presentToast('身份证认证成功！');
      return this.leave('/my/user-info/list-realname');
    },
  });
}
