import { Component, inject, signal } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { NavController } from '@ionic/angular/nav-controller';
import { firstFailure } from '../core/forms/first-failure';
import { FormValidators } from '../core/forms/form-validators';
import { live } from '../core/forms/live';
import { MessageService } from '../core/pages/message.service';
import { once } from '../core/pages/once';
import { LoginService, type ImageCaptcha } from '../core/session/login.service';
import { UserService } from '../core/session/user.service';
import { localStore } from '../platform/local-store';
import { PasswordEye } from '../shared/controls/password-eye';
import { SmsCountdown } from '../shared/controls/sms-countdown';
import { Typing } from '../shared/forms/typing';
import { SmsCodeButton } from './sms-code-button';

const { isMobile, required } = FormValidators;

@Component({
  selector: 'app-login',
  imports: [
    IonButton,
    IonContent,
    IonInput,
    IonItem,
    IonLabel,
    IonList,
    IonSegment,
    IonSegmentButton,
    PasswordEye,
    ReactiveFormsModule,
    SmsCodeButton,
    Typing,
  ],
  template: `
    <ion-content>
      <img class="banner" src="assets/icon/login/banner.svg" alt="" />
      <h1>欢迎登录Kelvo服务</h1>
      <ion-segment
        value="password"
        [swipeGesture]="false"
        (ionChange)="isSmsCodeLogin.set($event.detail.value === 'sms')"
      >
        <ion-segment-button value="password"><ion-label>密码登录</ion-label></ion-segment-button>
        <ion-segment-button value="sms"><ion-label>短信快捷登录</ion-label></ion-segment-button>
      </ion-segment>

      <form [formGroup]="form" (ngSubmit)="loginSubmit()">
        <ion-list inset class="form">
          <ion-item>
            <ion-input
              label="账号"
              labelPlacement="fixed"
              placeholder="请输入手机号码"
              type="tel"
              autocomplete="username"
              formControlName="mobile"
              takes="number"
            >
              @if (isSmsCodeLogin()) {
                <app-sms-code-button slot="end" [countdown]="countdown" />
              }
            </ion-input>
          </ion-item>
          @if (isSmsCodeLogin()) {
            <ion-item>
              <ion-input
                label="验证码"
                labelPlacement="fixed"
                placeholder="请输入验证码"
                autocomplete="one-time-code"
                formControlName="smsCode"
                takes="number"
                [maxlength]="6"
              />
            </ion-item>
          } @else {
            <ion-item>
              <ion-input
                label="密码"
                labelPlacement="fixed"
                placeholder="请输入密码"
                type="password"
                autocomplete="current-password"
                formControlName="password"
              >
                <app-password-eye slot="end" />
              </ion-input>
            </ion-item>
            <ion-item>
              <ion-input
                label="验证码"
                labelPlacement="fixed"
                placeholder="请输入验证码"
                style="--hint-length: 6"
                formControlName="captchaCode"
                [maxlength]="4"
              >
                @if (captcha().captchaId) {
                  <img
                    slot="end"
                    class="captcha"
                    alt="换一张"
                    [src]="captcha().captchaBase64"
                    (click)="getImageCaptcha()"
                  />
                }
              </ion-input>
            </ion-item>
          }
        </ion-list>
        <div class="actions">
          <ion-button type="submit" [disabled]="live(form).invalid">登录</ion-button>
        </div>
      </form>
      <div class="links">
        <ion-button fill="clear" (click)="open('/user/forget')">忘记密码</ion-button>
        <ion-button fill="clear" (click)="open('/user/register')">注册用户</ion-button>
      </div>
    </ion-content>
  `,
  styles: `
    .banner {
      display: block;
      width: 100%;
      height: min(64vw, 30vh);
      object-fit: cover;
    }
    h1 {
      margin: var(--space-6) var(--space-4) var(--space-3);
      font-size: var(--text-xl);
      font-weight: 600;
    }
    /* Above the keypad the form has the room, down to its button. */
    @media (max-height: 560px) {
      .banner {
        display: none;
      }
    }
    @media (max-height: 380px) {
      h1 {
        display: none;
      }
    }
    .captcha {
      height: 44px;
      padding-block: 5px;
    }
    .links {
      display: flex;
      justify-content: space-between;
      padding: 0 var(--space-1);
    }
  `,
})
export class LoginPage {
  private readonly loginService = inject(LoginService);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);

  protected readonly live = live;
  protected readonly isSmsCodeLogin = signal(false);
  protected readonly captcha = signal<Partial<ImageCaptcha>>({});

  protected readonly form = inject(NonNullableFormBuilder).group({
    mobile: [lastMobile(), [required('手机号码'), isMobile('手机号码')]],
    password: ['', Validators.pattern(/.{6,}/)],
    smsCode: '',
    captchaCode: ['', Validators.pattern(/[1-9a-zA-Z]{4}/)],
  });

  protected readonly countdown = new SmsCountdown({
    mobile: () => this.form.controls.mobile.value,
    from: 59,
    check: () => {
      const { dirty, invalid } = this.form.controls.mobile;
      return dirty && invalid && '请输入正确手机号码';
    },
  });

  constructor() {
    void this.getImageCaptcha();
  }

  protected async getImageCaptcha(): Promise<void> {
    const reply = await this.loginService.getImageCaptcha();
    if (reply?.data) this.captcha.set(reply.data);
  }

  protected readonly loginSubmit = once(() =>
    this.isSmsCodeLogin() ? this.smsLoginSubmit() : this.loginByPasswordSubmit(),
  );

  private async loginByPasswordSubmit(): Promise<void> {
    const { mobile, password, captchaCode } = this.form.getRawValue();
    const { captchaId } = this.captcha();
    const failure = firstFailure([
      () => !password && '请填写密码',
      () => captchaId && !captchaCode && '请填写验证码',
    ]);
    if (failure) return this.messages.presentToast(failure);
    await this.loginService.loginByPassword(mobile, password, captchaId, captchaCode);
    // Each try uses up the captcha. Until the next one has come, the user signs in without one.
    this.captcha.set({});
    void this.getImageCaptcha();
  }

  private async smsLoginSubmit(): Promise<void> {
    const { mobile, smsCode } = this.form.getRawValue();
    if (!smsCode) return this.messages.presentToast('请填写验证码');
    await this.loginService.loginBySmsCode(mobile, smsCode);
  }

  protected open(page: string): void {
    void this.nav.navigateForward(page);
  }
}

/** The number of whoever signed in last on this phone. */
function lastMobile(): string {
  return localStore.get('mobile') || inject(UserService).userInfo().mobile || '';
}
