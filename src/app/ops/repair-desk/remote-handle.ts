import { Component, inject } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { FormValidators } from '../../core/forms/form-validators';
import { toMinute } from '../../core/texts/utils';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { DateTimeRow } from '../../shared/rows/date-time-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import type { RepairDto } from '../frame/repair-record';
import { MachineChoiceRows, noMachine } from './machine-choice-rows';
import { RepairStepForm } from './repair-step-form';

const { maxLength, required, rule } = FormValidators;

const inOrder = rule<RepairDto>(
  '处理结束时间不能早于处理开始时间',
  ({ displayBeginWorkTime: begin = '', displayEndWorkTime: end = '' }) => end < begin,
);

/** A request that was dealt with on the phone, by the manager or by the engineer. */
@Component({
  selector: 'app-recreate-fail-mod',
  imports: [
    DateTimeRow,
    IonContent,
    IonList,
    MachineChoiceRows,
    PageHeader,
    RecordLoading,
    SubmitFooter,
    TextAreaRow,
  ],
  template: `
    <ion-header pageTitle="远程(电话)处理" />
    <ion-content>
      <app-record-loading [record]="step.record" />
      @if (step.data()) {
        <app-machine-choice-rows
          [appType]="step.repair().appType"
          [form]="form"
          [site]="step.repair"
        />
        <ion-list inset class="form">
          <app-date-time-row
            label="处理开始时间"
            required
            [control]="fields.displayBeginWorkTime"
          />
          <app-date-time-row label="处理完成时间" required [control]="fields.displayEndWorkTime" />
          <app-text-area-row
            label="处理情况"
            required
            hint="不能超过255个字符"
            [control]="fields.dealNote"
            [lines]="5"
          />
        </ion-list>
      }
    </ion-content>
    <ion-footer [ready]="!!step.data()" [submit]="submit" />
  `,
})
export class RemoteHandle {
  private readonly check = inject(FormCheck);

  protected readonly form = inject(NonNullableFormBuilder).group(
    {
      ...noMachine,
      displayBeginWorkTime: ['', required('处理开始时间')],
      displayEndWorkTime: ['', required('处理完成时间')],
      dealNote: ['', [required('处理情况'), maxLength(255)]],
    },
    { validators: inOrder },
  );
  protected readonly fields = this.form.controls;

  protected readonly step = new RepairStepForm('remote', this.form, ({ repairDto }) => ({
    ...repairDto,
    // To the minute, as the user enters them.
    displayBeginWorkTime: toMinute(repairDto?.displayBeginWorkTime),
    displayEndWorkTime: toMinute(repairDto?.displayEndWorkTime),
    dealNote: '',
  }));

  protected readonly submit = this.step.submission(
    () => this.check.passes(this.form),
    () => {
      const { remoteFlag } = this.step.opened();
      return { ...this.form.getRawValue(), id: this.step.repair().id, remoteFlag };
    },
  );
}
