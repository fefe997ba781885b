import { Component, inject } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { FormValidators } from '../core/forms/form-validators';
import { live } from '../core/forms/live';
import { pageLeave } from '../core/pages/leave-page';
import { MessageService } from '../core/pages/message.service';
import { once } from '../core/pages/once';
import { onPageOpen } from '../core/pages/page-open';
import { Needed } from '../core/records/needed';
import { publish } from '../core/records/topics';
import { nowTrue } from '../core/sending/delivery';
import { submission } from '../core/sending/submission';
import { Server } from '../core/server/server';
import { EntryDraft } from '../shared/forms/entry-draft';
import { FormCheck } from '../shared/forms/form-check';
import { formNeeds } from '../shared/forms/form-waits';
import { preset } from '../shared/forms/preset';
import { SubmitFooter } from '../shared/forms/submit-footer';
import { PageHeader } from '../shared/pages/page-header';
import { areaPath } from '../shared/pickers/area/area';
import { PickerRow } from '../shared/rows/picker-row';
import { ReadRow } from '../shared/rows/read-row';
import { TextAreaRow } from '../shared/rows/text-area-row';
import { TextRow } from '../shared/rows/text-row';
import { CorpTopics } from './corp-record';
import { CorpService } from './corp.service';
import { PictureRow } from './picture-row';
import { RegionChoice } from './region-choice';
import { verifyBody } from './verify-body';
import { applied } from './verify-state';

const { atMost, matches, rule } = FormValidators;

/** An administrator proves that his corporation exists. */
@Component({
  selector: 'app-corp-verify',
  imports: [
    IonContent,
    IonList,
    PageHeader,
    PickerRow,
    PictureRow,
    ReadRow,
    SubmitFooter,
    TextAreaRow,
    TextRow,
  ],
  template: `
    <ion-header pageTitle="企业认证" />
    <ion-content>
      <ion-list inset class="form">
        <app-read-row label="公司全称" required [value]="live(fields.corpName).value" />
        <app-picker-row
          label="注册地区"
          required
          [control]="fields.region"
          (pick)="chooseRegion()"
        />
        <app-text-area-row
          label="详细地址"
          required
          [control]="fields.address"
          [lines]="2"
          [max]="100"
        />
        <app-text-row
          label="统一社会信用代码"
          required
          long
          keyboard="numeric"
          [control]="fields.creditCode"
        />
        <app-text-row label="法人代表姓名" required [control]="fields.larName" />
        <app-text-row
          label="法人代表身份证号"
          required
          long
          takes="number"
          [control]="fields.larIdCard"
        />
        <app-picture-row
          label="营业执照"
          required
          hint="注：请上传加盖公章的营业执照复印件"
          [control]="fields.licenseFileId"
          [maxBytes]="10485760"
        />
      </ion-list>
    </ion-content>
    <ion-footer [submit]="doSubmit" />
  `,
})
export class Verify {
  private readonly leave = pageLeave();
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);
  private readonly corpService = inject(CorpService);
  private readonly regions = inject(RegionChoice);

  private corpId = '';
  /** In the order in which a submit names what is wrong. */
  private readonly form = inject(NonNullableFormBuilder).group({
    corpName: ['', [rule('请输入公司名称！'), atMost(100, '公司名称不能超过100字符！')]],
    region: '',
    cityInfo: areaPath([]),
    address: ['', atMost(100, '详细地址不能超过100字符！')],
    creditCode: [
      '',
      [rule('请输入统一社会信用代码！'), matches(/^\d{1,20}$/, '统一社会信用代码格式不正确！')],
    ],
    larName: ['', [rule('请输入法人代表姓名！'), atMost(6, '法人代表姓名不能超过6字符！')]],
    larIdCard: [
      '',
      [rule('请输入法人代表身份证号！'), matches(/^\d{17}[\dXx]$/, '法人代表身份证号格式不正确！')],
    ],
    licenseFileId: ['', rule('请上传加盖公章的营业执照！')],
  });
  protected readonly fields = this.form.controls;
  private readonly draft = new EntryDraft(this.form);
  protected readonly live = live;
  /** Where it is registered. The page that opens this one only knows the code if there is a district too. */
  private readonly city = new Needed('', (value) =>
    preset(this.fields.cityInfo, areaPath([undefined, { value, label: '' }])),
  );

  constructor() {
    const { cityInfo } = this.fields;
    formNeeds(this.form, async () => !!cityInfo.value.cityCode || this.city.isThere());
    onPageOpen(({ corpId = '', cityCode, region, corpName, address }) => {
      this.corpId = corpId;
      void this.draft.restore(`verify corp ${corpId}`, { initial: { region, corpName, address } });
      this.city.open(async (options) => {
        if (cityCode) return cityCode;
        const registry = await this.corpService.registry(corpId, options);
        return registry && (registry.data?.city ?? '');
      });
    });
  }

  protected readonly chooseRegion = once(() => this.regions.chooseRegion(this.fields, 2));

  protected readonly doSubmit = submission(this.draft, {
    check: () => this.check.passes(this.form),
    read: () => verifyBody(this.corpId, this.form.getRawValue()),
    send: (text, options) => {
      const body = new Blob([text], { type: 'application/json' });
      return this.server.post<unknown>('/api/uas/corp-verify/apply', body, options);
    },
    // Another administrator may have applied, which counts as well.
    proof: () =>
      nowTrue(
        async (_, options) => {
          const corp = (await this.corpService.registry(this.corpId, options))?.data;
          return corp && !!corp.verifyAppStatus;
        },
        { msg: applied },
      ),
    taken: () => publish(CorpTopics.List),
    next: (_, { msg }) => {
      void this.messages.presentToast(msg);
      return this.leave('/my/corp');
    },
  });
}
