import { Component, inject, viewChild } from '@angular/core';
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

interface LoadedFees extends Pick<EnteredFees, 'implementFeeList'> {
  workSysType: number;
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
          [implementFeeList]="loaded.implementFeeList"
          [workFee]="loaded.workFee"
          [workSysType]="loaded.workSysType"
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
  private kept: Promise<Kept | undefined> = Promise.resolve(undefined);
  protected readonly record = new PageRecord<LoadedFees>((options) => this.load(options));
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
      this.kept = this.draft.open(`fees ${workId}`);
      this.workId = workId;
      this.form.reset();
      void this.record.open();
    });
  }

  private async load(options: CallOptions) {
    const [reply, kept] = await Promise.all([this.steps.load(this.workId, options), this.kept]);
    const work = reply?.data;
    if (!work) return undefined;
    const { workSysType, workFeeDto } = work;
    if (!kept) {
      const implementFeeList = await this.loadImplementFees(work, options);
      return { data: { workSysType, workFee: workFeeDto, implementFeeList } };
    }
    const { implementFeeList, workFee, ...fields } = kept;
    // The value of the parts may be another one by now.
    const { wareUseFee = 0 } = workFeeDto ?? {};
    return {
      data: { workSysType, workFee: { ...workFee, wareUseFee }, implementFeeList },
      begin: () => enter(this.form, fields),
    };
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
