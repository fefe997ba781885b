import { Component, inject } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { FormValidators } from '../../core/form-validators';
import { FormCheck } from '../../shared/form-check';
import { PageHeader } from '../../shared/page-header';
import { RecordLoading } from '../../shared/record-loading';
import { DateTimeRow } from '../../shared/rows/date-time-row';
import { ReadRow } from '../../shared/rows/read-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { TickRow } from '../../shared/rows/tick-row';
import { SubmitFooter } from '../../shared/submit-footer';
import { RepairStepScreen } from '../repair-desk/repair-step-screen';
import { orderSteps, type OrderStepKind, type OrderStepName } from './order-steps';

const { maxLength, required } = FormValidators;

/** Takes a work order one step further, for which a reason is given or a visit booked. */
@Component({
  selector: 'app-work-cancel, app-work-refuse, app-recreate-fail-mod, app-booking, app-re-booking',
  imports: [
    DateTimeRow,
    IonContent,
    IonList,
    PageHeader,
    ReadRow,
    RecordLoading,
    SubmitFooter,
    TextAreaRow,
    TickRow,
  ],
  template: `
    <ion-header [pageTitle]="kind.title" />
    <ion-content>
      <app-record-loading [record]="step.record" />
      @if (step.data(); as data) {
        <ion-list inset class="form">
          @if (kind.earlier; as label) {
            <app-read-row [label]="label" [value]="data.workOrderDto?.reserveDateTime" />
          }
          @if (kind.time; as label) {
            <app-date-time-row required [control]="fields.reserveDateTime" [label]="label" />
            <app-tick-row label="行方原因长时间预约" [control]="fields.isBankPreLongTimeFlag" />
          }
          <app-text-area-row
            [control]="fields.note"
            [hint]="kind.time ? '不能超过200个字符或者100个汉字' : '不能超过100个字符或者50个汉字'"
            [label]="kind.note.label"
            [lines]="kind.time ? 5 : 3"
            [required]="!!kind.note.needed"
          />
        </ion-list>
      }
    </ion-content>
    <ion-footer [ready]="!!step.data()" [submit]="submit" />
  `,
})
export class OrderStep {
  private readonly check = inject(FormCheck);
  private readonly name = inject(ActivatedRoute).snapshot.data['step'] as OrderStepName;
  protected readonly kind: OrderStepKind = orderSteps[this.name];

  private readonly form = inject(NonNullableFormBuilder).group({
    reserveDateTime: ['', this.kind.time ? [required(this.kind.time)] : []],
    isBankPreLongTimeFlag: false,
    note: ['', checksOf(this.kind)],
  });
  protected readonly fields = this.form.controls;

  protected readonly step = new RepairStepScreen(
    this.name,
    this.form,
    this.kind.earlier
      ? ({ workOrderDto }) => ({ reserveDateTime: workOrderDto?.reserveDateTime ?? '' })
      : undefined,
  );

  protected readonly submit = this.step.submission(
    async () => !!this.step.data() && this.check.passes(this.form),
    () => {
      const { note, ...booking } = this.form.getRawValue();
      const isBankPreLongTime = booking.isBankPreLongTimeFlag ? 'Y' : 'N';
      return {
        ...(this.kind.time && { ...booking, isBankPreLongTime }),
        [this.kind.note.name]: note,
        ...this.kind.ids(this.step.data() ?? {}),
      };
    },
  );
}

function checksOf({ note: { needed, max } }: OrderStepKind) {
  return [...(needed ? [required(needed)] : []), ...(max ? [maxLength(max)] : [])];
}
