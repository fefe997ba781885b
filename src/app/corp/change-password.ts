import { Component, inject } from '@angular/core';
import { NonNullableFormBuilder, type ValidatorFn } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { firstFailure } from '../core/forms/first-failure';
import { FormValidators } from '../core/forms/form-validators';
import { pageLeave } from '../core/pages/leave-page';
import { MessageService } from '../core/pages/message.service';
import { once } from '../core/pages/once';
import { onPageOpen } from '../core/pages/page-open';
import { Server } from '../core/server/server';
import { FormCheck } from '../shared/forms/form-check';
import { SubmitFooter } from '../shared/forms/submit-footer';
import { PageHeader } from '../shared/pages/page-header';
import { passwordPattern, PasswordRow } from '../shared/rows/password-row';
import { CorpService } from './corp.service';
import { encrypt } from './rsa';

const { rule } = FormValidators;

/** Checked once all three fields are filled in. */
const fits: ValidatorFn = ({ value: { newPasswd, confirm } }) => {
  const explain = firstFailure([
    () => !passwordPattern.test(newPasswd) && '新密码由6~20位字母数字或特殊字符组成！',
    () => confirm !== newPasswd && '两次输入密码不一致！',
  ]);
  return explain ? { explain } : null;
};

/** Replaces a corporation's password. */
@Component({
  selector: 'app-change-password',
  imports: [IonContent, IonList, PageHeader, PasswordRow, SubmitFooter],
  template: `
    <ion-header pageTitle="更改企业密码" />
    <ion-content>
      <ion-list inset class="form">
        <app-password-row label="旧密码" [control]="form.controls.passwd" />
        <app-password-row
          label="新密码"
          hint="6~20位字母、数字或者特殊字符"
          [control]="form.controls.newPasswd"
        />
        <app-password-row
          label="确认新密码"
          hint="6~20位字母、数字或者特殊字符"
          [control]="form.controls.confirm"
        />
      </ion-list>
    </ion-content>
    <ion-footer [submit]="changePasswd" />
  `,
})
export class ChangePassword {
  private readonly leave = pageLeave();
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);
  private readonly corpService = inject(CorpService);

  private corpId = '';
  protected readonly form = inject(NonNullableFormBuilder).group(
    {
      passwd: ['', rule('请输入旧密码！')],
      newPasswd: ['', rule('请输入新密码！')],
      confirm: ['', rule('请确认新密码！')],
    },
    { validators: fits },
  );

  constructor() {
    onPageOpen(({ corpId = '' }) => {
      this.corpId = corpId;
      this.form.reset();
    });
  }

  protected readonly changePasswd = once(async () => {
    if (!(await this.check.passes(this.form))) return;
    const publicKey = await this.corpService.publicKey();
    if (!publicKey) return;
    const entered = this.form.getRawValue();
    const passwd = encrypt(entered.passwd, publicKey);
    const newPasswd = encrypt(entered.newPasswd, publicKey);
    if (!passwd || !newPasswd) return this.messages.presentToast('密码加密失败，请稍后重试');
    const body = { corpId: this.corpId, passwd, newPasswd, publicKey };
    const address = '/api/uas/corp-registry/password/change';
    if (!(await this.server.post(address, body, { busy: true }))) return;
    void this.messages.presentToast('修改成功');
    await this.leave();
  });
}
