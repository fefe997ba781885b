import { Component, computed, effect, inject, signal } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { FormValidators } from '../core/forms/form-validators';
import { live } from '../core/forms/live';
import { pageLeave } from '../core/pages/leave-page';
import { MessageService } from '../core/pages/message.service';
import { once } from '../core/pages/once';
import { onPageOpen } from '../core/pages/page-open';
import { PageRecord } from '../core/records/page-record';
import { nowTrue, tryTwice } from '../core/sending/delivery';
import { submission } from '../core/sending/submission';
import { Server, type CallOptions } from '../core/server/server';
import { ContentLoading } from '../shared/controls/content-loading';
import { EntryDraft } from '../shared/forms/entry-draft';
import { FormCheck } from '../shared/forms/form-check';
import { preset } from '../shared/forms/preset';
import { SubmitFooter } from '../shared/forms/submit-footer';
import { ReadRow } from '../shared/rows/read-row';
import { TextAreaRow } from '../shared/rows/text-area-row';
import { TextRow } from '../shared/rows/text-row';
import { CorpService } from './corp.service';

const { rule } = FormValidators;

/** Asks to belong to a corporation: its people decide, or its own service checks the staff account. */
@Component({
  selector: 'app-join-apply',
  imports: [
    ContentLoading,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonLabel,
    IonList,
    IonSegment,
    IonSegmentButton,
    IonToolbar,
    ReadRow,
    SubmitFooter,
    TextAreaRow,
    TextRow,
  ],
  template: `
    @let isAuto = applyMode() === 'auto';
    @let tenant = sysTenant.data();
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button defaultHref="/home/wendro" /></ion-buttons>
        <ion-segment [value]="applyMode()" (ionChange)="applyMode.set($event.detail.value)">
          <ion-segment-button value="manual"><ion-label>人工审核</ion-label></ion-segment-button>
          <ion-segment-button value="auto"><ion-label>自动审核</ion-label></ion-segment-button>
        </ion-segment>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @if (isAuto && !tenant?.applyCheckApi) {
        <vek-content-loading [isLoading]="sysTenant.isLoading()">
          <p class="empty">该企业暂不支持自动审核！</p>
        </vek-content-loading>
      } @else {
        <ion-list inset class="form">
          @if (isAuto || tenant?.needAccount) {
            <app-text-row
              label="企业员工账号"
              hint="请输入企业账号"
              [control]="fields.account"
              [max]="20"
            />
          }
          @if (certifiedName(); as name) {
            <app-read-row label="实际姓名" [value]="name" />
          } @else {
            <app-text-row
              label="实际姓名"
              hint="请输入真实姓名"
              [control]="fields.userName"
              [max]="6"
            />
          }
          @if (isAuto) {
            <app-text-row
              label="验证码"
              long
              hint="请输入企业验证码"
              keyboard="numeric"
              [control]="fields.captcha"
              [max]="20"
            >
              <ion-button
                slot="end"
                fill="clear"
                [disabled]="!entered().account || getCaptcha.busy()"
                (click)="getCaptcha()"
              >
                获取验证码
              </ion-button>
            </app-text-row>
          } @else {
            <app-text-area-row label="验证信息" hint="请输入验证信息" [control]="fields.msg" />
          }
        </ion-list>
      }
    </ion-content>
    @if (!isAuto) {
      <ion-footer [submit]="joinApplySubmit" />
    } @else if (tenant?.applyCheckApi) {
      <ion-footer [ready]="isComplete()" [submit]="joinApplySubmit" />
    }
  `,
  styles: `
    /* Centres the two, as a title would be. */
    ion-segment {
      padding-inline-end: 44px;
    }
  `,
})
export class JoinApply {
  private readonly leave = pageLeave();
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);
  private readonly corpService = inject(CorpService);

  private corpId = '';
  /** If the server doesn't tell these, the user can still ask the corporation's people. */
  protected readonly sysTenant = new PageRecord((options) =>
    this.corpService.tenant(this.corpId, { ...options, needed: true, tell: true }),
  );
  protected readonly applyMode = signal<unknown>('manual');
  protected readonly certifiedName = this.corpService.certifiedName;
  private readonly greeting = computed(() => `我是 ${this.certifiedName()}`);

  private readonly form = inject(NonNullableFormBuilder).group({
    account: [
      '',
      rule('请填写企业员工账号！', (account) => !account && !!this.sysTenant.data()?.needAccount),
    ],
    userName: ['', rule('请填写真实姓名！', (name) => !name && !this.certifiedName())],
    captcha: '',
    msg: '',
  });
  protected readonly fields = this.form.controls;
  private readonly draft = new EntryDraft(this.form);
  protected readonly entered = computed(() => {
    const { userName, ...entered } = live(this.form).getRawValue();
    return { ...entered, userName: this.certifiedName() || userName };
  });
  protected readonly isComplete = computed(() => {
    const { account, captcha, userName } = this.entered();
    return !!account && !!userName && /^\d+$/.test(captcha);
  });

  constructor() {
    onPageOpen(({ corpId = '' }) => {
      this.corpId = corpId;
      void this.draft.restore(`join corp ${corpId}`, { initial: { msg: this.greeting() } });
      void this.sysTenant.open();
    });
    effect(() => preset(this.fields.msg, this.greeting()));
  }

  protected readonly getCaptcha = once(async () => {
    const { account } = this.entered();
    const reply = await this.send({ autoJoin: true, account }, { busy: true });
    if (reply) void this.messages.presentToast(reply.msg);
  });

  protected readonly joinApplySubmit = submission(this.draft, {
    check: () => this.check.passes(this.form),
    read: () => {
      const { account, userName, msg } = this.entered();
      return this.applyMode() === 'auto'
        ? { autoJoin: true, userName, account, applyNote: '自动审核' }
        : { autoJoin: false, userName, account: account || undefined, applyNote: msg };
    },
    send: async (request, options) => {
      const captcha = Number(this.entered().captcha);
      const reply = request.autoJoin
        ? await this.send({ ...request, captcha }, options)
        : // Nothing tells whether the corporation has it, but the newest request counts.
          await tryTwice((again) => this.send(request, again), options);
      return reply && true;
    },
    proof: () =>
      nowTrue(async (_, options) => {
        const corps = (await this.corpService.list(options))?.data;
        return corps?.some(({ corpId }) => corpId === this.corpId);
      }),
    next: () => {
      void this.messages.presentToast('发送成功！');
      return this.leave('/my/corp/join-corp');
    },
  });

  private send(request: object, options: CallOptions) {
    const body = { corpId: this.corpId, ...request };
    return this.server.post('/api/uas/corp-user/join/apply', body, options);
  }
}
