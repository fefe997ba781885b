import { Component, inject } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { FormValidators } from '../../core/forms/form-validators';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { DateTimeRow } from '../../shared/rows/date-time-row';
import { ReadRow } from '../../shared/rows/read-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { TickRow } from '../../shared/rows/tick-row';
import { RepairStepForm, type StepData } from '../repair-desk/repair-step-form';

const { maxLength, required } = FormValidators;

interface StepKind {
  title: string;
  /** The label of the time of a visit; left out where none is booked. */
  time?: string;
  /** The label of the time that was booked before. */
  earlier?: string;
  note: {
    name: 'refuseNote' | 'reNewPreNote';
    label: string;
    /** By this name a submit asks for it; left out where it may stay empty. */
    needed?: string;
    max?: number;
  };
  /** What goes back to the server besides the form. */
  ids: (data: StepData) => object;
}

const ofOrder = ({ workOrderDto, repairDto }: StepData) => ({
  workOrderId: workOrderDto?.workOrderId,
  faultRepairId: repairDto?.id,
  modTime: workOrderDto?.modTime,
});

/** What sets the steps apart, by their names in `RepairSteps`. */
const kinds = {
  cancel: {
    title: '取消派工',
    note: { name: 'refuseNote', label: '取消派工理由', needed: '取消派工理由' },
    ids: ofOrder,
  },
  refuse: {
    title: '不接受派工',
    note: { name: 'refuseNote', label: '不接受理由', needed: '不接受理由', max: 100 },
    // A refusal carries the request's change stamp, not the order's.
    ids: (data) => ({ ...ofOrder(data), modTime: data.modTime }),
  },
  returnManager: {
    title: '退回主管',
    note: { name: 'refuseNote', label: '退回理由', needed: '退单理由', max: 100 },
    ids: (data) => ({ ...ofOrder(data), faultRepairId: undefined }),
  },
  book: {
    title: '预约',
    time: '预约时间',
    note: { name: 'refuseNote', label: '预约说明', max: 200 },
    ids: ofOrder,
  },
  rebook: {
    title: '重新预约',
    time: '重新预约时间',
    earlier: '原预约时间',
    note: { name: 'reNewPreNote', label: '重新预约原因', needed: '重新预约原因', max: 200 },
    ids: ofOrder,
  },
} satisfies Record<string, StepKind>;

export type NotedStep = keyof typeof kinds;

/** The steps of a work order for which a reason is given or a visit booked. */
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
export class StepWithNote {
  private readonly check = inject(FormCheck);
  private readonly name = inject(ActivatedRoute).snapshot.data['step'] as NotedStep;
  protected readonly kind: StepKind = kinds[this.name];

  private readonly form = inject(NonNullableFormBuilder).group({
    reserveDateTime: ['', this.kind.time ? [required(this.kind.time)] : []],
    isBankPreLongTimeFlag: false,
    note: ['', checksOf(this.kind)],
  });
  protected readonly fields = this.form.controls;

  protected readonly step = new RepairStepForm(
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

function checksOf({ note: { needed, max } }: StepKind) {
  return [...(needed ? [required(needed)] : []), ...(max ? [maxLength(max)] : [])];
}
