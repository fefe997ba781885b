import { Component, computed, inject, signal } from '@angular/core';
import {
  NonNullableFormBuilder,
  ReactiveFormsModule,
  Validators,
  type AsyncValidatorFn,
} from '@angular/forms';
import { RouterLink } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { environment } from '../../environments/environment';
import { FormValidators } from '../core/forms/form-validators';
import { live } from '../core/forms/live';
import { nowTrue } from '../core/sending/delivery';
import { unstoredDraft } from '../core/sending/form-draft';
import { submission } from '../core/sending/submission';
import { Server, type CallOptions } from '../core/server/server';
import { LoginService } from '../core/session/login.service';
import { PasswordEye } from '../shared/controls/password-eye';
import { SmsCountdown } from '../shared/controls/sms-countdown';
import { Typing } from '../shared/forms/typing';
import { PageHeader } from '../shared/pages/page-header';
import type { ProtocolInfo } from './protocol/protocol-info';
import { SmsCodeButton } from './sms-code-button';

interface Account {
  mobile: string;
  password: string;
}

/** What stands below a field, by the check that it fails. */
const errorTexts: Record<'mobile' | 'smsCode' | 'password', Record<string, string>> = {
  mobile: {
    required: '请输入手机号！',
    pattern: '手机号格式错误！',
    duplicateRegister: '该账号已被注册!',
  },
  smsCode: { required: '请输入验证码！', len: '验证码为需6位！' },
  password: { required: '请输入密码！', minLength: '密码最小长度为6位!' },
};

@Component({
  selector: 'app-register',
  imports: [
    IonButton,
    IonCheckbox,
    IonContent,
    IonInput,
    IonItem,
    IonList,
    PageHeader,
    PasswordEye,
    ReactiveFormsModule,
    RouterLink,
    SmsCodeButton,
    Typing,
  ],
  template: `
    <ion-header pageTitle="注册" />
    <ion-content>
      <form [formGroup]="form" (ngSubmit)="registerByMobile()">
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
              [errorText]="errorText('mobile')"
              (ionInput)="form.controls.mobile.markAsTouched()"
            >
              <app-sms-code-button slot="end" [countdown]="countdown" />
            </ion-input>
          </ion-item>
          <ion-item>
            <ion-input
              label="验证码"
              labelPlacement="fixed"
              placeholder="请输入短信验证码"
              autocomplete="one-time-code"
              formControlName="smsCode"
              takes="number"
              [errorText]="errorText('smsCode')"
              [maxlength]="6"
              (ionInput)="form.controls.smsCode.markAsTouched()"
            />
          </ion-item>
          <ion-item>
            <ion-input
              label="密码"
              labelPlacement="fixed"
              placeholder="请输入密码"
              type="password"
              autocomplete="new-password"
              formControlName="password"
              [errorText]="errorText('password')"
              (ionInput)="form.controls.password.markAsTouched()"
            >
              <app-password-eye slot="end" />
            </ion-input>
          </ion-item>
        </ion-list>
        <div class="actions">
          <ion-button type="submit" [disabled]="status() !== 'VALID'">注册</ion-button>
        </div>
        <div class="agreement">
          <ion-checkbox labelPlacement="end" formControlName="agreed">同意</ion-checkbox>
          @for (protocol of protocolList(); track protocol.id) {
            @if (protocol.id === 1) {
              <a
                routerLink="/protocol/protocolAndPrivacy"
                [queryParams]="protocol"
                (click)="toggleAgreed()"
                >{{ protocol.name }}</a
              >
            }
          }
        </div>
      </form>
    </ion-content>
  `,
  styles: `
    .agreement {
      display: flex;
      align-items: center;
      justify-content: center;
      margin: var(--space-4);
    }
    ion-checkbox {
      padding-block: 10px;
    }
    a {
      padding: 10px 4px;
      text-decoration: none;
    }
  `,
})
export class RegisterPage {
  private readonly server = inject(Server);
  private readonly loginService = inject(LoginService);
  /** The number that has just been registered, for when the sign-in after it gets lost. */
  private registered = '';
  private readonly draft = unstoredDraft();

  /** Registering doesn't wait for it. */
  protected readonly protocolList = signal<readonly ProtocolInfo[]>([]);

  /** Refuses a number that has an account. Without an answer it passes: the registration itself refuses it. */
  private readonly checkDuplicateRegister: AsyncValidatorFn = async ({ value }) =>
    (await this.loginService.checkIsRegister(value)) ? { duplicateRegister: true } : null;

  protected readonly form = inject(NonNullableFormBuilder).group({
    mobile: [
      '',
      [Validators.required, Validators.pattern(/^1\d{10}$/)],
      [this.checkDuplicateRegister],
    ],
    smsCode: ['', [Validators.required, FormValidators.len(6, '验证码')]],
    password: ['', [Validators.required, FormValidators.minLength(6, '密码')]],
    agreed: [false, Validators.requiredTrue],
  });
  protected readonly status = computed(() => live(this.form).status);

  protected readonly countdown = new SmsCountdown({
    mobile: () => this.form.controls.mobile.value,
    from: 59,
    check: () => this.form.controls.mobile.invalid && '请输入正确手机号码',
  });

  constructor() {
    void this.getProtocol();
  }

  private async getProtocol(): Promise<void> {
    const options = { as: 'anyone', needed: true, tell: true } as const;
    const reply = await this.server.get<ProtocolInfo[]>('/api/uas/protocol/list', options);
    this.protocolList.set(reply?.data ?? []);
  }

  /** Only of what the user has edited, not of a field that he has merely passed. */
  protected errorText(field: keyof typeof errorTexts): string | undefined {
    const { dirty, errors } = this.form.controls[field];
    const [failed] = Object.keys(errors ?? {});
    return dirty ? errorTexts[field][failed] : undefined;
  }

  /** A tap on the text beside the box counts too. */
  protected toggleAgreed(): void {
    const { agreed } = this.form.controls;
    agreed.setValue(!agreed.value);
  }

  protected readonly registerByMobile = submission(this.draft, {
    check: async () => true,
    read: () => {
      const { mobile, password } = this.form.getRawValue();
      return { mobile, password };
    },
    send: async (account, options) =>
      account.mobile === this.registered || this.register(account, options),
    proof: () =>
      nowTrue(({ mobile, password }: Account, options) =>
        this.loginService.isPassword(mobile, password, options),
      ),
    taken: ({ mobile }) => (this.registered = mobile),
    next: ({ mobile, password }) => this.loginService.loginByPassword(mobile, password),
  });

  private async register({ mobile, password }: Account, options: CallOptions) {
    const { smsCode } = this.form.getRawValue();
    const account = { mobile, smsCode, password, publicKey: 100, clientId: environment.client_id };
    const path = '/api/uas/register/mobile';
    return (await this.server.post(path, account, { ...options, as: 'anyone' })) && true;
  }
}
