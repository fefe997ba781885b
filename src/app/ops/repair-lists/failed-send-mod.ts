import { Component, computed, inject, signal } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { FormValidators } from '../../core/forms/form-validators';
import { MessageService } from '../../core/pages/message.service';
import { submission } from '../../core/sending/submission';
import { Server, type CallOptions } from '../../core/server/server';
import type { Page } from '../../core/server/server-reply';
import { localDate, toMinute, Utils } from '../../core/texts/utils';
import { Facts, type Fact } from '../../shared/cards/facts';
import { joined } from '../../shared/cards/joined';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { CardTabs } from '../../shared/pages/card-tabs';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { DateTimeRow } from '../../shared/rows/date-time-row';
import { SelectRow } from '../../shared/rows/select-row';
import { TextRow } from '../../shared/rows/text-row';
import { optionsOf, type TextMap } from '../frame/options';
import { StepForm } from '../frame/step-form';
import type { FailedSend } from './failed-send';

interface Correction {
  bxSendCreateFailDto?: FailedSend | null;
  mapBxCfgSmall?: TextMap | null;
  mapDealWay?: TextMap | null;
  modTime?: string;
}

const { maxLength, required, rule } = FormValidators;

const inOrder = rule<Record<'startWorkDateTime' | 'endWorkDateTime', string>>(
  '工单结束时间不能早于工单开始时间',
  // The server's times may have seconds.
  ({ startWorkDateTime, endWorkDateTime }) =>
    toMinute(endWorkDateTime) < toMinute(startWorkDateTime),
);

const tabs = [
  { value: 'formdata', name: '补录修改' },
  { value: 'repair', name: '补录失败详情' },
];

/** Corrects a work order that the bank's own system didn't take, and sends it again. */
@Component({
  selector: 'app-kl-orvb-bxsend-createfail-mod',
  imports: [
    CardTabs,
    DateTimeRow,
    Facts,
    IonCard,
    IonContent,
    IonList,
    PageHeader,
    RecordLoading,
    SelectRow,
    SubmitFooter,
    TextRow,
  ],
  template: `
    <ion-header pageTitle="补录修改" />
    <ion-content>
      <app-record-loading [record]="step.record" />
      @if (step.data()) {
        <ion-card>
          <app-card-tabs [tabs]="tabs" [(selected)]="selectedTab" />
          @if (selectedTab() === 'repair') {
            <app-facts [rows]="rows()" />
          }
        </ion-card>
        @if (selectedTab() === 'formdata') {
          <ion-list inset class="form">
            <app-text-row label="终端号" required hint="请输入终端号" [control]="fields.devID" />
            <app-select-row
              label="设备小类"
              required
              hint="请选择设备小类"
              [control]="fields.smallClass"
              [options]="smallClasses()"
            />
            <app-date-time-row label="工单开始时间" required [control]="fields.startWorkDateTime" />
            <app-date-time-row label="工单结束时间" required [control]="fields.endWorkDateTime" />
            <app-select-row
              label="PM处理方式"
              hint="巡检工单时必填"
              [control]="fields.dealWay"
              [options]="dealWays()"
            />
            <app-text-row
              label="行方陪同人员统一认证号"
              hint="请输入行方陪同人员统一认证号"
              long
              [control]="fields.escort"
            />
            <app-text-row label="新终端编号" hint="请输入新终端编号" [control]="fields.newDevid" />
          </ion-list>
        }
      }
    </ion-content>
    @if (selectedTab() === 'formdata') {
      <ion-footer [ready]="!!step.data()" [submit]="submit" />
    }
  `,
  styles: `
    ion-card {
      overflow: clip;
    }

    app-facts {
      --labels: 9.1em;
    }
  `,
})
export class FailedSendMod {
  private readonly server = inject(Server);
  private readonly nav = inject(NavController);
  private readonly check = inject(FormCheck);
  private readonly messages = inject(MessageService);

  protected readonly selectedTab = signal('formdata');
  protected readonly tabs = tabs;

  private readonly form = inject(NonNullableFormBuilder).group(
    {
      devID: ['', [required('终端号'), maxLength(15)]],
      smallClass: ['', required('设备小类')],
      startWorkDateTime: ['', required('工单开始时间')],
      endWorkDateTime: ['', required('工单结束时间')],
      dealWay: '',
      escort: ['', maxLength(12)],
      newDevid: ['', maxLength(15)],
    },
    { validators: inOrder },
  );
  protected readonly fields = this.form.controls;

  protected readonly step = new StepForm<Correction>(
    ({ tranID: tranId }, options) =>
      this.server.post(
        '/api/wendro/kl/repair/modBxSendCreateFail',
        { tranId, serviceId: 1 },
        options,
      ),
    this.form,
    ({ bxSendCreateFailDto: send }) => ({
      ...send,
      startWorkDateTime: send?.startWorkTimeFmt,
      endWorkDateTime: send?.endWorkTimeFmt,
    }),
  );
  private readonly data = computed(() => this.step.data() ?? {});
  protected readonly smallClasses = computed(() => optionsOf(this.data().mapBxCfgSmall));
  protected readonly dealWays = computed(() => optionsOf(this.data().mapDealWay));
  protected readonly rows = computed(() => rowsOf(this.data().bxSendCreateFailDto ?? {}));

  protected readonly submit = submission(this.step.draft, {
    check: () => this.check.passes(this.form),
    read: () => {
      const { bxSendCreateFailDto: send, modTime } = this.data();
      const { tranID = '' } = this.step.opened();
      const { facAppNo } = send ?? {};
      return { ...this.form.getRawValue(), tranID, facAppNo, serviceID: 1, modTime };
    },
    send: async (body, options) => {
      const url = '/api/wendro/kl/repair/modBxSendCreateFailSubmit';
      return (await this.server.post(url, body, options)) && 'sent';
    },
    proof: () => ({ before: async () => true, since: (_, ...sent) => this.isGone(...sent) }),
    failed: () => this.step.catchUp(),
    next: (_, result) => {
      // A colleague may have corrected it as well.
      if (result === 'gone') void this.messages.presentToast('该记录已重新发送');
      return this.nav.navigateBack('/kl/orvb/bxsend-create-fail/list');
    },
  });

  /** What the bank has taken no longer stands in the list. */
  private async isGone({ tranID }: { tranID: string }, options: CallOptions) {
    const reply = await this.server.post<Page<FailedSend>>(
      '/api/wendro/kl/repair/listBxSendCreateFail',
      { pageNum: 1, pageSize: 1000, serviceId: 1 },
      options,
    );
    return reply && (reply.data?.list?.some((one) => one.tranID === tranID) ? false : 'gone');
  }
}

function rowsOf(send: FailedSend): Fact[] {
  const { connector, connectorPhone, appTypeName, serTypeName, addTime } = send;
  return [
    {
      label: '交易流水号',
      value: send.tranID,
      flaw: send.retryFlagName === '是' ? '(重发)' : undefined,
    },
    { label: '记录时间', value: addTime ? Utils.fmtYMDHMS(localDate(addTime)) : '' },
    { label: 'Kelvo工单号', value: send.facAppNo },
    { label: '网点名称', value: send.brName },
    { label: '现场联系人&电话', value: withMore(connector, connectorPhone) },
    { label: '工单类型', value: withMore(appTypeName, serTypeName) },
    { label: '机器制造号', value: send.devSN },
    { label: '工单状态', value: send.statusName },
    { label: '设备品牌', value: send.brandClass },
    { label: '创建时间', value: send.createTimeFmt },
    { label: '设备型号', value: send.modelClass },
    { label: '下一处理人', value: joined(send.nextUser, send.nextUserPhone) },
    { label: '摆放地点', value: send.location },
    { label: '返回工单状态', value: send.returnStatus },
    { label: '返回银行工单号', value: send.ret_appNo },
    { label: '结果消息', html: send.return_msg ?? '' },
    { label: '工单描述', html: send.appDesc ?? '' },
  ];
}

function withMore(text = '', more = ''): string {
  return more ? `${text} | ${more}` : text;
}
