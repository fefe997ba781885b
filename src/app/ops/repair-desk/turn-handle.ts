import { Component, computed, inject } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { FormValidators } from '../../core/forms/form-validators';
import { live } from '../../core/forms/live';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { onPageOpen } from '../../core/pages/page-open';
import { Server, type CallOptions } from '../../core/server/server';
import { enter } from '../../shared/forms/entry-draft';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { PickerRow } from '../../shared/rows/picker-row';
import { ReadRow } from '../../shared/rows/read-row';
import { KlSelectorService } from '../frame/kl-selector.service';
import { Proposal } from '../frame/proposal';
import type { RepairDto } from '../frame/repair-record';
import { MachineChoiceRows, noMachine } from './machine-choice-rows';
import { RepairStepForm } from './repair-step-form';

const { required } = FormValidators;

type Station = Pick<RepairDto, 'depotId' | 'depotName'>;

/** The manager turns a request over to another customer, station or manager. */
@Component({
  selector: 'app-recreate-fail-mod',
  imports: [
    IonContent,
    IonList,
    MachineChoiceRows,
    PageHeader,
    PickerRow,
    ReadRow,
    RecordLoading,
    SubmitFooter,
  ],
  template: `
    <ion-header pageTitle="转处理" />
    <ion-content>
      <app-record-loading [record]="step.record" />
      @if (step.data()) {
        <ion-list inset class="form">
          <app-read-row label="报修单号" [value]="step.repair().id" />
          <app-picker-row
            label="报修客户"
            required
            [control]="fields.bankCode"
            [text]="entered().bankName"
            (pick)="openCorpSelector()"
          />
          <app-picker-row
            label="网点名称"
            hint=""
            [control]="fields.branchName"
            (pick)="openDeviceBranchSelector()"
          />
          <app-picker-row
            label="服务站"
            required
            [control]="fields.depotId"
            [text]="entered().depotName"
            (pick)="openServiceBranchSelector()"
          />
          <app-picker-row
            label="服务主管"
            required
            [control]="fields.managerName"
            (pick)="openManagerSelector()"
          />
        </ion-list>
        <app-machine-choice-rows [appType]="step.repair().appType" [form]="form" [site]="site" />
      }
    </ion-content>
    <ion-footer [ready]="!!step.data()" [submit]="submit" />
  `,
})
export class TurnHandle {
  private readonly server = inject(Server);
  private readonly selectors = inject(KlSelectorService);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);

  protected readonly form = inject(NonNullableFormBuilder).group({
    bankName: '',
    bankCode: ['', required('报修客户')],
    branchId: '',
    branchName: '',
    depotId: ['', required('服务站')],
    depotName: '',
    manager: '',
    managerName: '',
    ...noMachine,
  });
  protected readonly fields = this.form.controls;
  protected readonly entered = computed(() => live(this.form).getRawValue());
  protected readonly site = () => this.form.getRawValue();

  protected readonly step = new RepairStepForm('turn', this.form, ({ repairDto }) => ({
    ...repairDto,
  }));

  protected readonly openCorpSelector = once(async () => {
    const { id: repairId, serviceId } = this.step.repair();
    const { bankCode, bankName } = this.form.getRawValue();
    const chosen = await this.selectors.createCustomRepairSelector({
      bankCode,
      bankName,
      repairId,
      serviceId,
    });
    if (!chosen) return;
    // Site and station of one customer never go with another.
    const left = { branchId: '', branchName: '', depotId: '', depotName: '' };
    enter(this.form, {
      bankCode: chosen.bankCode,
      bankName: chosen.bankName,
      ...(chosen.bankCode !== bankCode && left),
    });
    this.station.find((options) => this.findBureauAndBranchMap(chosen.bankCode, options));
  });

  /** The station that serves the customer. */
  private readonly station = new Proposal<Station>(this.fields.depotId, (station) =>
    enter(this.form, { depotId: station.depotId ?? '', depotName: station.depotName ?? '' }),
  );

  constructor() {
    onPageOpen(() => this.station.forget());
  }

  private async findBureauAndBranchMap(bankCode: string, options: CallOptions) {
    const { serviceId } = this.step.opened();
    const url = '/api/wendro/kl/repair/findBureauAndBranchMap';
    const reply = await this.server.post<Station | null>(url, { serviceId, bankCode }, options);
    return reply && (reply.data ?? {});
  }

  protected readonly openDeviceBranchSelector = once(async () => {
    const { bankCode, bankName, branchId, branchName, depotId } = this.form.getRawValue();
    if (!bankCode) return this.messages.presentToast('请先选择报修客户');
    const site = { bankCode, bankName, branchId, branchName, serviceBranch: depotId };
    const chosen = await this.selectors.createDeviceBranchSelector(site);
    if (chosen) enter(this.form, { branchId: chosen.branchId, branchName: chosen.branchName });
  });

  protected readonly openServiceBranchSelector = once(async () => {
    const { bankCode, depotId: branchId, depotName: branchName } = this.form.getRawValue();
    if (!bankCode) return this.messages.presentToast('请先选择报修客户');
    const chosen = await this.selectors.createServiceBranchSelector({ branchId, branchName });
    if (chosen) enter(this.form, { depotId: chosen.branchId, depotName: chosen.branchName });
  });

  protected readonly openManagerSelector = once(async () => {
    const { manager: userId, managerName: userName } = this.form.getRawValue();
    const chosen = await this.selectors.createManagerSelector({ userId, userName });
    if (chosen) enter(this.form, { manager: chosen.userId, managerName: chosen.userName });
  });

  protected readonly submit = this.step.submission(
    () => this.check.passes(this.form),
    () => ({ ...this.form.getRawValue(), id: this.step.repair().id }),
  );
}
