import { Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { hasAll } from '../../core/sending/delivery';
import { submission } from '../../core/sending/submission';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { DateTimeRow } from '../../shared/rows/date-time-row';
import { PickerRow } from '../../shared/rows/picker-row';
import { ReadRow } from '../../shared/rows/read-row';
import { SelectRow } from '../../shared/rows/select-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { TextRow } from '../../shared/rows/text-row';
import { type CaseDetail } from '../frame/case-record';
import { serverNow } from '../frame/server-now';
import { CaseFormRows } from './case-form-rows';
import { arrivedAtOnce } from './case-rules';
import { CaseStepForm } from './case-step-form';
import { CaseSteps, root } from './case-steps';
import { changedCaseFailure, changeToExplain, fieldsOf, toCaseModRequest } from './changed-case';
import { ChangedCaseForm } from './changed-case-form';

type SentCase = ReturnType<typeof toCaseModRequest>;

/** Changes an open CASE. */
@Component({
  selector: 'app-case-mod',
  imports: [
    CaseFormRows,
    DateTimeRow,
    IonContent,
    IonList,
    PageHeader,
    PickerRow,
    ReadRow,
    RecordLoading,
    SelectRow,
    SubmitFooter,
    TextAreaRow,
    TextRow,
  ],
  template: `
    @let fields = form.fields;
    @let entered = form.entered();
    <ion-header pageTitle="修改CASE" />
    <ion-content>
      <app-record-loading [record]="step.record" />
      @if (step.data()) {
        <ion-list inset class="form">
          <app-case-form-rows of="type" [form]="form" />
          <app-read-row label="服务网点" [value]="entered.serviceBranchName" />
          <app-case-form-rows of="site" [form]="form" />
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
          <app-case-form-rows of="machines" [form]="form" />
          @if (entered.customId?.includes('AAA') && entered.workType?.includes('安装')) {
            <app-text-row
              label="新终端编号"
              required
              long
              hint="多个用逗号分隔，与制造号对应"
              takes="list"
              [control]="fields.newDeviceCode"
            />
          }
        </ion-list>

        <ion-list inset class="form">
          <app-case-form-rows of="times" [form]="form" />
          @if (entered.traffic !== 'H') {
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

        <ion-list inset class="form">
          <app-case-form-rows of="software" [form]="form" />
        </ion-list>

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
    @if (step.data()) {
      <ion-footer [submit]="submit" />
    }
  `,
})
export class CaseMod {
  private readonly steps = inject(CaseSteps);
  private readonly check = inject(FormCheck);

  protected readonly form = new ChangedCaseForm();
  protected readonly step = new CaseStepForm<CaseDetail>('detail', this.form.form, ({ caseDto }) =>
    caseDto ? fieldsOf(caseDto, serverNow()) : {},
  );
  private readonly work = computed(() => this.step.data()?.caseDto ?? {});
  protected readonly showModNote = computed(
    () => !!changeToExplain(this.form.entered(), this.work()),
  );

  protected readonly submit = submission(this.step.draft, {
    check: async () => {
      const { form } = this.form;
      if (!(await this.check.isComplete(form))) return false;
      const failure = changedCaseFailure(this.form.values, this.work());
      if (failure?.field !== 'modNote') form.patchValue(arrivedAtOnce(this.form.values));
      if (failure) this.form.refuse(failure);
      return !failure && this.check.passes(form);
    },
    read: () => toCaseModRequest(this.form.values, this.work(), this.step.workCode()),
    send: (body, options) => this.steps.send(`${root}/modCaseSubmit`, body, options),
    proof: () =>
      this.steps.proof(
        this.step.workCode(),
        ({ caseDto }, { deviceBranchName, serviceRequest }: SentCase) =>
          hasAll(caseDto ?? {}, { deviceBranchName, serviceRequest }),
      ),
    failed: () => this.step.catchUp(),
    next: ({ workCode }) => this.steps.showResult(workCode, 'mod'),
  });
}
