import { Component, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { FormValidators } from '../../core/forms/form-validators';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { submission } from '../../core/sending/submission';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { TextRow } from '../../shared/rows/text-row';
import { CaseStatus, type AtmCase } from '../frame/case-record';
import { KlSelectorService } from '../frame/kl-selector.service';
import { serverNow } from '../frame/server-now';
import { CaseStepForm } from './case-step-form';
import { CaseSteps, root } from './case-steps';
import { pickEscort } from './escort';

const { maxLengthByByte, phoneOrMobile, required } = FormValidators;

interface CancelData {
  work?: AtmCase | null;
  setEScortNameAndPhone?: string[] | null;
}

/** Gives up a CASE. */
@Component({
  selector: 'app-case-cancel',
  imports: [
    IonButton,
    IonContent,
    IonList,
    PageHeader,
    RecordLoading,
    SubmitFooter,
    TextAreaRow,
    TextRow,
  ],
  template: `
    <ion-header pageTitle="取消工单" />
    <ion-content>
      <app-record-loading [record]="step.record" />
      @if (step.data()?.work) {
        <ion-list inset class="form">
          <app-text-area-row
            label="取消原因"
            required
            bytes
            hint="请输入取消原因"
            [control]="fields.cancelReason"
            [max]="500"
          />
          <app-text-row
            label="行方陪同人员"
            required
            long
            hint="请输入行方陪同人员"
            [control]="fields.escortName"
          >
            <ion-button slot="end" fill="clear" (click)="chooseEscortName()">快捷选择</ion-button>
          </app-text-row>
          <app-text-row
            label="行方陪同人员联系方式"
            required
            long
            hint="请输入联系方式"
            keyboard="tel"
            [control]="fields.escortPhone"
          />
        </ion-list>
      }
    </ion-content>
    @if (step.data()?.work) {
      <ion-footer [submit]="submit" />
    }
  `,
})
export class CaseCancel {
  private readonly steps = inject(CaseSteps);
  private readonly check = inject(FormCheck);
  private readonly messages = inject(MessageService);
  private readonly selectors = inject(KlSelectorService);

  private readonly form = new FormGroup({
    cancelReason: new FormControl('', [required('取消原因'), maxLengthByByte(500, '取消原因')]),
    escortName: new FormControl('', [
      required('行方陪同人员姓名'),
      maxLengthByByte(50, '行方陪同人员姓名'),
    ]),
    escortPhone: new FormControl('', [
      required('行方陪同人员联系方式'),
      phoneOrMobile('行方陪同人员联系方式'),
    ]),
  });
  protected readonly fields = this.form.controls;
  protected readonly step = new CaseStepForm<CancelData>('cancelCase', this.form);

  protected readonly chooseEscortName = once(() =>
    pickEscort(this.selectors, this.fields, this.step.data()?.setEScortNameAndPhone),
  );

  protected readonly submit = submission(this.step.draft, {
    check: () => this.check.passes(this.form),
    read: () => ({
      ...this.form.getRawValue(),
      workCode: this.step.workCode(),
      modTime: this.step.data()?.work?.modTime,
    }),
    send: (body, options) => {
      const record = { ...body, cancelTime: serverNow() };
      return this.steps.send(`${root}/cancelCaseSubmit`, record, options);
    },
    proof: () =>
      this.steps.proof(
        this.step.workCode(),
        ({ caseDto }) => caseDto?.workStatusName === CaseStatus.CANCELED,
      ),
    next: ({ workCode }) => {
      void this.messages.presentToast('取消成功');
      return this.steps.showCase(workCode);
    },
  });
}
