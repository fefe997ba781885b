import { Component, inject, signal, viewChild } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { FormValidators } from '../../core/forms/form-validators';
import { MessageService } from '../../core/pages/message.service';
import { onPageOpen } from '../../core/pages/page-open';
import { PageRecord } from '../../core/records/page-record';
import { hasAll } from '../../core/sending/delivery';
import { FormDraft } from '../../core/sending/form-draft';
import { submission } from '../../core/sending/submission';
import { Server, type CallOptions } from '../../core/server/server';
import { enter } from '../../shared/forms/entry-draft';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { SelectRow } from '../../shared/rows/select-row';
import { feesComplete } from '../form/work-options';
import { implementFeesOf } from '../work-info';
import type { WorkDetail, WorkFeeDto, WorkFeeImplementDto } from '../work-record';
import { WorkSteps } from '../work-steps';
import { FeeRows, type EnteredFees } from './fee-rows';

/** The fees that the rows start with. */
interface FirstFees extends Pick<EnteredFees, 'implementFeeList'> {
  workFee?: WorkFeeDto;
}

/** What is kept while the app is in the background. */
interface Kept extends EnteredFees {
  workFeeStatus: number | null;
}

/** What is sent of the form. */
interface SentFees {
  workFeeStatus: number | null;
  workFeeDto?: WorkFeeDto;
  workFeeImplementDtoList?: readonly WorkFeeImplementDto[];
}

/** Whether an order has these fees. */
function hasFees(work: WorkDetail, { workFeeStatus, workFeeDto, ...sent }: SentFees): boolean {
  const { otherFee, otherFeeNote } = workFeeDto ?? {};
  const { workFeeImplementDtoList = [] } = sent;
  return (
    hasAll({ ...work, ...work.workFeeDto }, { workFeeStatus, otherFee, otherFeeNote }) &&
    workFeeImplementDtoList.every(({ implementName, amount = 0, note }) => {
      const fee = implementFeesOf(work).find((one) => one.implementName === implementName);
      return hasAll({ amount: fee?.amount ?? 0, note: fee?.note }, { amount, note });
    })
  );
}

/** The engineer corrects the fees of an order that he has finished. */
@Component({
  selector: 'app-edit-work-fee',
  imports: [FeeRows, IonContent, PageHeader, RecordLoading, SelectRow, SubmitFooter],
  template: `
    <ion-header pageTitle="编辑工单费用" />
    <ion-content>
      <app-record-loading [record]="record" />
      @if (record.data(); as loaded) {
        <app-fee-rows
          [implementFeeList]="start().implementFeeList"
          [workFee]="start().workFee"
          [workSysType]="loaded.work.workSysType"
        >
          <app-select-row
            label="费用录入完成"
            required
            [control]="form.controls.workFeeStatus"
            [options]="feesComplete"
          />
        </app-fee-rows>
      }
    </ion-content>
    @if (record.data()) {
      <ion-footer [submit]="editWorkFeeSubmit" />
    }
  `,
})
export class EditWorkFee {
  private readonly server = inject(Server);
  private readonly steps = inject(WorkSteps);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);
  private readonly fees = viewChild(FeeRows);

  private workId = '';
  protected readonly record = new PageRecord(
    (options) => this.load(options),
    ({ work, implementFeeList }, kept?: Kept) => this.begin(work, implementFeeList, kept),
  );
  protected readonly start = signal<FirstFees>({ implementFeeList: [] });
  protected readonly form = new FormGroup({
    workFeeStatus: new FormControl<number | null>(null, FormValidators.required('费用录入完成')),
  });
  private readonly draft = new FormDraft<Kept>(() => {
    const fees = this.fees();
    const isDirty = this.form.dirty || fees?.isDirty();
    return fees && isDirty ? { ...fees.value(), ...this.form.getRawValue() } : undefined;
  });
  protected readonly feesComplete = feesComplete;

  constructor() {
    onPageOpen(({ workId = '' }) => {
      const kept = this.draft.open(`fees ${workId}`);
      this.workId = workId;
      this.form.reset();
      void this.record.open({ kept });
    });
  }

  private async load(options: CallOptions) {
    const work = (await this.steps.load(this.workId, options))?.data;
    if (!work) return undefined;
    return { data: { work, implementFeeList: await this.loadImplementFees(work, options) } };
  }

  private begin({ workFeeDto }: WorkDetail, defined: WorkFeeImplementDto[], kept?: Kept): void {
    if (!kept) return this.start.set({ workFee: workFeeDto, implementFeeList: defined });
    const { implementFeeList, workFee, ...fields } = kept;
    // The value of the parts may be another one by now.
    const { wareUseFee = 0 } = workFeeDto ?? {};
    this.start.set({ workFee: { ...workFee, wareUseFee }, implementFeeList });
    enter(this.form, fields);
  }

  private async loadImplementFees(work: WorkDetail, options: CallOptions) {
    const reply = await this.server.post<WorkFeeImplementDto[] | null>(
      '/api/wendro/work-fee-implement-define/listByWork',
      work,
      options,
    );
    // When the server doesn't tell which fees there are, those of the order are shown.
    return reply ? (reply.data ?? []) : implementFeesOf(work);
  }

  protected readonly editWorkFeeSubmit = submission(this.draft, {
    check: async () => !!(await this.fees()?.entered()) && this.check.passes(this.form),
    read: () => {
      const { workFee, implementFeeList } = this.fees()?.value() ?? {};
      return {
        workId: this.workId,
        ...this.form.getRawValue(),
        workFeeDto: workFee,
        workFeeImplementDtoList: implementFeeList,
      };
    },
    send: (fees, options) =>
      this.steps.send('/api/wendro/work-finish/update/work-fee', fees, options),
    proof: () => this.steps.proof(this.workId, hasFees),
    next: ({ workId }) => {
      void this.messages.presentToast('修改成功！');
      return this.steps.showWork(workId);
    },
  });
}
