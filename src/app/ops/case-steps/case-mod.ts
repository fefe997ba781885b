import { Component, computed, effect, inject, untracked } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { FormDraft } from '../../core/form-draft';
import { once } from '../../core/once';
import { onPageOpen } from '../../core/page-open';
import { PageRecord } from '../../core/page-record';
import { FormCheck } from '../../shared/form-check';
import { PageHeader } from '../../shared/page-header';
import { RecordLoading } from '../../shared/record-loading';
import { DateTimeRow } from '../../shared/rows/date-time-row';
import { PickerRow } from '../../shared/rows/picker-row';
import { ReadRow } from '../../shared/rows/read-row';
import { SelectRow } from '../../shared/rows/select-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { TextRow } from '../../shared/rows/text-row';
import { SubmitFooter } from '../../shared/submit-footer';
import { hasSubTypes } from '../frame/case-lookups';
import { toMinute, type CaseDetail } from '../frame/case-record';
import type { CaseValues } from './case-fields';
import { arrivedAtOnce } from './case-rules';
import { CaseSteps } from './case-steps';
import { changedCaseFailure, changeToExplain, toCaseModRequest } from './changed-case';
import { ChangedCaseForm } from './changed-case-form';
import { SoftwareRows } from './software-rows';

/** Changes an open CASE. */
@Component({
  selector: 'app-case-mod',
  imports: [
    DateTimeRow,
    IonContent,
    IonList,
    PageHeader,
    PickerRow,
    ReadRow,
    RecordLoading,
    SelectRow,
    SoftwareRows,
    SubmitFooter,
    TextAreaRow,
    TextRow,
  ],
  template: `
    @let fields = form.fields;
    @let entered = form.entered();
    <ion-header pageTitle="修改CASE" />
    <ion-content>
      <app-record-loading [record]="detail" />
      @if (detail.data()) {
        <ion-list inset class="form">
          <app-select-row
            label="CASE类型"
            required
            hint="请选择CASE类型"
            [control]="fields.workType"
            [options]="form.types()"
            (ionChange)="form.workTypeChange()"
          />
          @if (hasSubTypes(entered.workType)) {
            <app-select-row
              label="子类"
              hint="请选择子类"
              [control]="fields.workSubType"
              [options]="form.subTypes()"
              (ionChange)="form.workSubTypeChange()"
            />
          }
          <app-read-row label="服务网点" [value]="entered.serviceBranchName" />
          <app-picker-row
            label="客户名称"
            required
            [control]="fields.customId"
            [text]="entered.bankName ?? ''"
            (pick)="form.openCustomSelector()"
          />
          <app-picker-row
            label="设备网点"
            required
            [control]="fields.deviceBranchName"
            (pick)="form.openDeviceBranchSelector()"
          />
        </ion-list>

        <ion-list inset class="form">
          @if (form.warrantyNameList().length) {
            <app-select-row
              label="保修情况"
              hint="请选择保修情况"
              [control]="fields.warrantyName"
              [options]="form.warrantyNameList()"
            />
          } @else {
            <app-read-row label="保修情况" [value]="entered.warrantyName" />
          }
          <app-picker-row
            label="机器型号"
            [control]="fields.modelId"
            [text]="entered.modelName ?? ''"
            (pick)="form.openDeviceSelector()"
          />
          <app-picker-row
            label="制造号"
            [control]="fields.serials"
            (pick)="form.openDeviceSelector()"
          />
          <app-picker-row
            label="终端号"
            required
            [control]="fields.deviceCodes"
            (pick)="form.openDeviceSelector()"
          />
          @if (entered.customId?.includes('AAA') && entered.workType?.includes('安装')) {
            <app-text-row
              label="新终端编号"
              required
              long
              hint="多个用逗号分隔，与制造号对应"
              [control]="fields.newDeviceCode"
            />
          }
        </ion-list>

        <ion-list inset class="form">
          <app-date-time-row
            label="故障时间"
            required
            hint="请选择故障时间"
            [control]="fields.faultTime"
          />
          <app-date-time-row label="报修时间" hint="请选择报修时间" [control]="fields.reportTime" />
          <app-select-row
            label="交通工具"
            required
            hint="请选择交通工具"
            [control]="fields.traffic"
            [options]="form.traffics()"
          />
          @if (entered.traffic === 'B') {
            <app-text-area-row
              label="交通说明"
              required
              bytes
              [control]="fields.trafficNote"
              [max]="50"
            />
          }
          @if (entered.traffic !== 'H') {
            <app-date-time-row
              label="预计出发时间"
              required
              hint="请选择预计出发时间"
              [control]="fields.planGoTime"
            />
            <app-date-time-row
              label="预计到达时间"
              required
              hint="请选择预计到达时间"
              [control]="fields.planArriveTime"
            />
            <app-date-time-row
              label="实际出发时间"
              hint="请选择实际出发时间"
              [control]="fields.goTime"
            />
          }
          <app-date-time-row
            label="实际到达时间"
            hint="请选择实际到达时间"
            [control]="fields.signTime"
          />
        </ion-list>

        <app-software-rows [form]="form" />

        <ion-list inset class="form">
          <app-picker-row
            label="工程师"
            [control]="fields.engineers"
            [text]="entered.engineerNames ?? ''"
            (pick)="form.openEngineerSelector()"
          />
          <app-text-area-row
            label="报修内容"
            bytes
            hint="请输入报修内容"
            [control]="fields.serviceRequest"
            [max]="500"
          />
          @if (showModNote()) {
            <app-text-area-row
              label="修改原因"
              required
              bytes
              hint="请输入修改原因"
              [control]="fields.modNote"
              [max]="200"
            />
          }
        </ion-list>
      }
    </ion-content>
    @if (detail.data()) {
      <ion-footer [submit]="submit" />
    }
  `,
})
export class CaseMod {
  private readonly steps = inject(CaseSteps);
  private readonly check = inject(FormCheck);

  private workCode = '';
  protected readonly detail = new PageRecord<CaseDetail>((options) =>
    this.steps.find(this.workCode, options),
  );
  protected readonly work = computed(() => this.detail.data()?.caseDto ?? {});
  protected readonly form = new ChangedCaseForm();
  protected readonly showModNote = computed(
    () => !!changeToExplain(this.form.entered(), this.work()),
  );
  private readonly draft = new FormDraft<CaseValues>(() =>
    this.detail.data() && this.form.form.dirty ? this.form.values : undefined,
  );
  private kept: Promise<CaseValues | undefined> = Promise.resolve(undefined);

  protected readonly hasSubTypes = hasSubTypes;

  constructor() {
    onPageOpen(({ workCode = '' }) => {
      this.workCode = workCode;
      this.kept = this.draft.open(`case-mod ${workCode}`);
      void this.detail.open();
    });
    effect(async () => {
      const { caseDto } = this.detail.data() ?? {};
      if (caseDto) this.form.open(caseDto, await untracked(() => this.kept));
    });
  }

  protected readonly submit = once(async () => {
    const { form } = this.form;
    const work = this.work();
    const failure = changedCaseFailure(this.form.values, work);
    if (failure?.field !== 'modNote') form.patchValue(arrivedAtOnce(this.form.values));
    if (failure) return this.form.refuse(failure);
    if (!(await this.check.passes(form))) return;

    const body = toCaseModRequest(this.form.values, work, this.workCode);
    const before = this.detail.data()?.caseTraceDtoList?.length ?? 0;
    const reply = await this.steps.send(
      'modCaseSubmit',
      body,
      ({ serviceRequest, planArriveTime }, traces) =>
        traces > before &&
        serviceRequest === body.serviceRequest &&
        toMinute(planArriveTime) === body.planArriveTime,
      '',
    );
    if (!reply) return;
    this.draft.drop();
    await this.steps.showResult(this.workCode, 'mod');
  });
}
