import { Component, inject, viewChild } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { FormDraft } from '../../core/form-draft';
import { FormValidators } from '../../core/form-validators';
import { MessageService } from '../../core/message.service';
import { onPageOpen } from '../../core/page-open';
import { PageRecord } from '../../core/page-record';
import { Server, type CallOptions } from '../../core/server';
import { submission } from '../../core/submission';
import { enter } from '../../shared/entry-draft';
import { FormCheck } from '../../shared/form-check';
import { PageHeader } from '../../shared/page-header';
import { RecordLoading } from '../../shared/record-loading';
import { SelectRow } from '../../shared/rows/select-row';
import { SubmitFooter } from '../../shared/submit-footer';
import { feesComplete } from '../form/work-options';
import { implementFeesOf } from '../work-info';
import type { WorkFeeDto, WorkFeeImplementDto } from '../work-record';
import { WorkSteps } from '../work-steps';
import { type EnteredFees, FeeRows } from './fee-rows';

interface LoadedFees extends Pick<EnteredFees, 'implementFeeList'> {
  workSysType: number;
  workFee?: WorkFeeDto;
}

/** What is there again after the phone has ended the app. */
interface Kept extends EnteredFees {
  workFeeStatus: number | null;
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
  protected readonly record = new PageRecord((options) => this.load(options));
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

  private async load(options: CallOptions): Promise<{ data?: LoadedFees } | undefined> {
    const { workId } = this;
    const kept = await this.kept;
    const work = (await this.steps.load(workId, options))?.data;
    if (!work) return undefined;
    const reply = await this.server.post<WorkFeeImplementDto[] | null>(
      '/api/wendro/work-fee-implement-define/listByWork',
      work,
      options,
    );
    // An earlier try may be answered late: by then the user enters the fees.
    if (workId !== this.workId || this.record.data()) return undefined;
    const { workSysType, workFeeDto: workFee } = work;
    if (!kept) {
      // What the order has been charged goes back also when the server doesn't tell what there is.
      const implementFeeList = reply ? (reply.data ?? []) : implementFeesOf(work);
      return { data: { workSysType, workFee, implementFeeList } };
    }
    const { implementFeeList, workFee: entered, ...fields } = kept;
    enter(this.form, fields);
    // The value of the parts may be another one by now.
    const { wareUseFee = 0 } = workFee ?? {};
    return { data: { workSysType, workFee: { ...entered, wareUseFee }, implementFeeList } };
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
    proof: () => this.steps.proof(this.workId),
    next: ({ workId }) => {
      void this.messages.presentToast('修改成功！');
      return this.steps.showWork(workId);
    },
  });
}
