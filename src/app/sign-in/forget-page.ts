import { Component, computed, effect, inject, signal, viewChild } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule, type ValidatorFn } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { firstFailure } from '../core/forms/first-failure';
import { FormValidators } from '../core/forms/form-validators';
import { pageLeave } from '../core/pages/leave-page';
import { MessageService } from '../core/pages/message.service';
import { onPageOpen } from '../core/pages/page-open';
import { nowTrue } from '../core/sending/delivery';
import { unstoredDraft } from '../core/sending/form-draft';
import { submission } from '../core/sending/submission';
import { LoginService } from '../core/session/login.service';
import { UserService } from '../core/session/user.service';
import { SmsCountdown } from '../shared/controls/sms-countdown';
import { preset } from '../shared/forms/preset';
import { Typing } from '../shared/forms/typing';
import { PageHeader } from '../shared/pages/page-header';
import { SmsCodeButton } from './sms-code-button';

const { isMobile, minLength, required } = FormValidators;

/** Sets a new password, or with `formSetting` the signed-in user's first one. */
@Component({
  selector: 'app-forget',
  imports: [
    IonButton,
    IonContent,
    IonInput,
    IonItem,
    IonList,
    PageHeader,
    ReactiveFormsModule,
    SmsCodeButton,
    Typing,
  ],
  template: `
    <ion-header [pageTitle]="title()" />
    <ion-content>
      <form [formGroup]="form" (ngSubmit)="submit()">
        <ion-list inset class="form">
          @if (asksMobile()) {
            <ion-item>
              <ion-input
                #mobile
                label="+86"
                labelPlacement="fixed"
                placeholder="手机号码"
                type="tel"
                autocomplete="username"
                clearInput
                formControlName="mobile"
                takes="number"
              >
                <app-sms-code-button slot="end" [countdown]="countdown" />
              </ion-input>
            </ion-item>
          }
          <ion-item>
            <ion-input
              label="验证码"
              labelPlacement="fixed"
              placeholder="请输入验证码"
              autocomplete="one-time-code"
              formControlName="smsCode"
              takes="number"
              [maxlength]="6"
            >
              @if (!asksMobile()) {
                <app-sms-code-button slot="end" [countdown]="countdown" />
              }
            </ion-input>
          </ion-item>
          <ion-item>
            <ion-input
              label="新密码"
              labelPlacement="fixed"
              placeholder="请输入新密码"
              type="password"
              autocomplete="new-password"
              clearInput
              formControlName="newPassword"
            />
          </ion-item>
          <ion-item>
            <ion-input
              label="确认密码"
              labelPlacement="fixed"
              placeholder="确认新密码"
              type="password"
              autocomplete="new-password"
              clearInput
              formControlName="confirm"
            />
          </ion-item>
        </ion-list>
        <div class="actions">
          <ion-button type="submit">{{ title() }}</ion-button>
        </div>
      </form>
    </ion-content>
  `,
})
export class ForgetPage {
  private readonly loginService = inject(LoginService);
  private readonly messages = inject(MessageService);
  private readonly userService = inject(UserService);
  private readonly leave = pageLeave();

  protected readonly formSetting = signal(false);
  protected readonly title = computed(() => (this.formSetting() ? '设置密码' : '修改密码'));
  /** The signed-in user's own number needn't be typed, if it is known. */
  protected readonly asksMobile = computed(
    () => !this.formSetting() || !this.userService.userInfo().mobile,
  );
  private readonly mobileInput = viewChild<IonInput>('mobile');

  /** In the order in which a submit names what is missing. */
  protected readonly form = inject(NonNullableFormBuilder).group({
    smsCode: ['', required('验证码')],
    newPassword: ['', [required('新密码'), minLength(6, '新密码')]],
    confirm: ['', [required('确认新密码'), isEqual]],
    mobile: ['', [required('手机号码'), isMobile('手机号码')]],
  });

  private readonly draft = unstoredDraft();

  protected readonly countdown = new SmsCountdown({
    mobile: () => this.form.controls.mobile.value,
    from: 59,
    check: () => {
      const { value, invalid } = this.form.controls.mobile;
      return firstFailure([
        () => !value && '请先填写手机号码',
        () => invalid && '手机号码格式不正确',
      ]);
    },
  });

  constructor() {
    onPageOpen(({ formSetting }) => {
      this.formSetting.set(!!formSetting);
      this.form.reset();
    });
    // The signed-in user's own number may still be on its way.
    effect(() => {
      const { mobile = '' } = this.userService.userInfo();
      if (this.formSetting()) preset(this.form.controls.mobile, mobile);
    });
  }

  ionViewDidEnter(): void {
    void this.mobileInput()?.setFocus();
  }

  protected readonly submit = submission(this.draft, {
    check: async () => {
      // The new password may have changed after it was confirmed.
      this.form.controls.confirm.updateValueAndValidity();
      const failure = FormValidators.getErrorExplain(this.form);
      if (failure) void this.messages.presentToast(failure);
      return !failure;
    },
    read: () => {
      const { mobile, newPassword } = this.form.getRawValue();
      return { mobile, newPassword };
    },
    // A code serves once: the next try may come with another one.
    send: (password, options) => {
      const { smsCode } = this.form.getRawValue();
      return this.loginService.changePasswordBySms({ ...password, smsCode }, options);
    },
    proof: () =>
      nowTrue(
        ({ mobile, newPassword }: { mobile: string; newPassword: string }, options) =>
          this.formSetting()
            ? this.userService.isExistPassword(options)
            : this.loginService.isPassword(mobile, newPassword, options),
        { msg: '修改成功' },
      ),
    next: (_, { msg }) => {
      const formSetting = this.formSetting();
      void this.messages.presentToast(formSetting ? '设置密码成功' : msg);
      return this.leave(formSetting ? undefined : '/user/login');
    },
  });
}

/** The confirmation against the new password. */
const isEqual: ValidatorFn = ({ value, parent }) =>
  value && value !== parent?.get('newPassword')?.value ? { explain: '2次密码不一致' } : null;
