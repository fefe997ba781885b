import { Component, inject } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { FormValidators } from '../../core/forms/form-validators';
import { pageLeave } from '../../core/pages/leave-page';
import { MessageService } from '../../core/pages/message.service';
import { nowTrue } from '../../core/sending/delivery';
import { unstoredDraft } from '../../core/sending/form-draft';
import { submission } from '../../core/sending/submission';
import { Server } from '../../core/server/server';
import { LoginService } from '../../core/session/login.service';
import { UserService } from '../../core/session/user.service';
import { FormCheck } from '../../shared/forms/form-check';
import { PageHeader } from '../../shared/pages/page-header';
import { passwordPattern, PasswordRow } from '../../shared/rows/password-row';

const { matches, rule } = FormValidators;

/** Replaces the account's password by one who knows it. */
@Component({
  selector: 'app-setting-change-password',
  imports: [IonButton, IonContent, IonList, PageHeader, PasswordRow],
  template: `
    <ion-header pageTitle="修改密码" />
    <ion-content>
      <ion-list inset class="form">
        <app-password-row label="旧密码" [control]="form.controls.oldPassword" />
        <app-password-row
          label="新密码"
          hint="6~20位字母、数字或者特殊字符"
          [control]="form.controls.newPassword"
        />
        <app-password-row label="确认新密码" [control]="form.controls.confirm" />
      </ion-list>
      <div class="actions">
        <ion-button [disabled]="changePassword.busy()" (click)="changePassword()">提交</ion-button>
      </div>
    </ion-content>
  `,
})
export class PasswordPage {
  private readonly leave = pageLeave();
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);
  private readonly loginService = inject(LoginService);
  private readonly userInfo = inject(UserService).userInfo;
  private readonly draft = unstoredDraft();

  /** In the order in which a submit names what is wrong. */
  protected readonly form = inject(NonNullableFormBuilder).group({
    oldPassword: ['', rule('请输入旧密码！')],
    newPassword: [
      '',
      [rule('请输入新密码！'), matches(passwordPattern, '新密码由6~20位字母数字或特殊字符组成！')],
    ],
    confirm: [
      '',
      [
        rule('请确认新密码！'),
        rule<string, { newPassword: string }>(
          '两次输入密码不一致！',
          (confirm, { newPassword }) => !!confirm && confirm !== newPassword,
        ),
      ],
    ],
  });

  protected readonly changePassword = submission(this.draft, {
    check: () => this.check.passes(this.form),
    read: () => {
      const { oldPassword, newPassword } = this.form.getRawValue();
      return { oldPassword, newPassword };
    },
    send: async (passwords, options) =>
      (await this.server.post('/api/uas/account/password/change', passwords, options)) && true,
    proof: () =>
      nowTrue(({ newPassword }: { newPassword: string }, options) =>
        this.loginService.isPassword(this.userInfo().mobile ?? '', newPassword, options),
      ),
    next: () => {
      void this.messages.presentToast('修改成功');
      return this.leave();
    },
  });
}
