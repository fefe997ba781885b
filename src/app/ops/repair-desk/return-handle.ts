import { Component, computed, inject } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { FormValidators } from '../../core/forms/form-validators';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { SelectRow } from '../../shared/rows/select-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { optionsOf, type TextMap } from '../frame/options';
import { RepairStepForm, type StepData } from './repair-step-form';

interface ReturnData extends StepData {
  returnReasonMap?: TextMap | null;
}

const { maxLength, required } = FormValidators;

/** The manager sends a request back to the bank. */
@Component({
  selector: 'app-recreate-fail-mod',
  imports: [IonContent, IonList, PageHeader, RecordLoading, SelectRow, SubmitFooter, TextAreaRow],
  template: `
    <ion-header pageTitle="退单" />
    <ion-content>
      <app-record-loading [record]="step.record" />
      @if (step.data()) {
        <ion-list inset class="form">
          <app-select-row
            label="退单原因"
            required
            dialog
            hint="请选择退单原因"
            [control]="fields.retReason"
            [options]="reasons()"
          />
          <app-text-area-row
            label="退单意见"
            required
            hint="不能超过255个字符"
            [control]="fields.dealNote"
          />
        </ion-list>
      }
    </ion-content>
    <ion-footer [ready]="!!step.data()" [submit]="submit" />
  `,
})
export class ReturnHandle {
  private readonly check = inject(FormCheck);

  private readonly form = inject(NonNullableFormBuilder).group({
    retReason: ['', required('退单原因')],
    dealNote: ['', [required('退单意见'), maxLength(225)]],
  });
  protected readonly fields = this.form.controls;

  protected readonly step = new RepairStepForm<ReturnData>('return', this.form);
  protected readonly reasons = computed(() => optionsOf(this.step.data()?.returnReasonMap));

  protected readonly submit = this.step.submission(
    () => this.check.passes(this.form),
    () => ({ ...this.form.getRawValue(), id: this.step.repair().id }),
  );
}
