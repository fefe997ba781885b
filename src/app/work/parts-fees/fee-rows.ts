import { Component, computed, inject, input, signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { IonList } from '@ionic/angular/ion-list';
import { amountIn } from '../../core/forms/entered-texts';
import { requiredWhen } from '../../core/forms/form-fields';
import { WorkFeeName, WorkSysType } from '../../core/orders/work-order';
import { FormCheck } from '../../shared/forms/form-check';
import { ReadRow } from '../../shared/rows/read-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { TextRow } from '../../shared/rows/text-row';
import type { WorkFeeDto, WorkFeeImplementDto } from '../work-record';

export interface EnteredFees {
  workFee: WorkFeeDto;
  implementFeeList: WorkFeeImplementDto[];
}

/** The fees of an order as a list of form rows; further rows stand inside. */
@Component({
  selector: 'app-fee-rows',
  imports: [IonList, ReadRow, TextAreaRow, TextRow],
  template: `
    <ion-list inset class="form">
      @for (fee of fees(); track fee) {
        <app-text-row
          keyboard="decimal"
          [control]="fee.amount"
          [hint]="'请输入' + fee.name"
          [label]="fee.name"
          (ionBlur)="fee.checkFee()"
        />
        @if (fee.noteVisible()) {
          <app-text-area-row
            [control]="fee.note"
            [label]="fee.noteLabel"
            [lines]="2"
            [max]="200"
            [required]="fee === otherFee()"
          />
        }
      }
      @if (workSysType() === MAINTAIN) {
        <app-read-row [label]="WorkFeeName.wareUseFee" [value]="workFee()?.wareUseFee" />
      }
      <ng-content />
    </ion-list>
  `,
})
export class FeeRows {
  private readonly check = inject(FormCheck);

  /** What the rows start with. */
  readonly workFee = input<WorkFeeDto>();
  readonly implementFeeList = input<readonly WorkFeeImplementDto[]>([]);
  readonly workSysType = input<number>();

  private readonly implementFees = computed(() =>
    this.implementFeeList().map((fee) => {
      return new Fee(fee.implementName, `${fee.implementName}备注`, fee);
    }),
  );
  protected readonly otherFee = computed(() => {
    const { otherFee: amount, otherFeeNote: note } = this.workFee() ?? {};
    const fee = new Fee(WorkFeeName.otherFee, '其他费用说明', { amount, note });
    fee.note.addValidators([
      ({ value }) =>
        `${value ?? ''}`.length > 200 ? { explain: '其他费用说明长度不能超过200，请检查' } : null,
      requiredWhen(() => fee.value().amount > 0, '其他费用说明'),
    ]);
    return fee;
  });
  protected readonly fees = computed(() => [...this.implementFees(), this.otherFee()]);

  protected readonly MAINTAIN = WorkSysType.MAINTAIN;
  protected readonly WorkFeeName = WorkFeeName;

  /** What the rows hold now; undefined when something is wrong, which the user is told. */
  async entered(): Promise<EnteredFees | undefined> {
    // A tap on a button doesn't always leave the field before.
    for (const fee of this.fees()) fee.checkFee();
    const form = new FormGroup({ otherFeeNote: this.otherFee().note });
    return (await this.check.passes(form)) ? this.value() : undefined;
  }

  /** Whether the user has changed anything. */
  isDirty(): boolean {
    return this.fees().some(({ amount, note }) => amount.dirty || note.dirty);
  }

  value(): EnteredFees {
    const { amount: otherFee, note: otherFeeNote } = this.otherFee().value();
    const wareUseFee = this.workFee()?.wareUseFee ?? 0;
    return {
      workFee: { otherFee, wareUseFee, otherFeeNote },
      implementFeeList: this.implementFees().map((fee, index) => ({
        ...this.implementFeeList()[index],
        ...fee.value(),
      })),
    };
  }
}

/** An amount, with a note that shows as long as there is something to explain. */
class Fee {
  readonly amount: FormControl<string | null>;
  readonly note: FormControl<string | null>;
  readonly noteVisible;

  constructor(
    readonly name: string,
    readonly noteLabel: string,
    { amount, note }: { amount?: number; note?: string },
  ) {
    this.amount = new FormControl(amount?.toString() ?? null);
    this.note = new FormControl(note ?? null);
    this.noteVisible = signal(!!amount);
  }

  value() {
    return { amount: amountIn(this.amount.value), note: this.note.value ?? '' };
  }

  /** Cuts the amount to two decimals. */
  checkFee(): void {
    this.noteVisible.set(!!Number(this.amount.value));
    this.amount.setValue(`${this.value().amount}`);
  }
}
