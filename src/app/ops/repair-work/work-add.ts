import { Component, computed, effect, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { FormValidators } from '../../core/forms/form-validators';
import { live } from '../../core/forms/live';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { Facts, type Fact } from '../../shared/cards/facts';
import { enter } from '../../shared/forms/entry-draft';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { CardTabs } from '../../shared/pages/card-tabs';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { DateTimeRow } from '../../shared/rows/date-time-row';
import { PickerRow } from '../../shared/rows/picker-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { TickRow } from '../../shared/rows/tick-row';
import { KlSelectorService } from '../frame/kl-selector.service';
import { RepairFacts } from '../repair-desk/repair-facts';
import { RepairStepForm } from '../repair-desk/repair-step-form';

const { maxLength, required, rule } = FormValidators;

const tabs = [
  { value: 'formdata', name: '派工' },
  { value: 'repair', name: '报修详情' },
];

/** The manager sends an engineer to deal with a repair request. */
@Component({
  selector: 'app-work-refuse',
  imports: [
    CardTabs,
    DateTimeRow,
    Facts,
    IonCard,
    IonContent,
    IonList,
    PageHeader,
    PickerRow,
    RecordLoading,
    RepairFacts,
    SubmitFooter,
    TextAreaRow,
    TickRow,
  ],
  template: `
    <ion-header pageTitle="派工" />
    <ion-content>
      <app-record-loading [record]="step.record" />
      @if (step.data()) {
        <ion-card>
          <app-card-tabs [tabs]="tabs" [(selected)]="selectedTab" />
          @if (selectedTab() === 'repair') {
            <app-repair-facts place="dispatch" [repair]="step.repair()" />
          } @else {
            <app-facts [rows]="rows()" />
          }
        </ion-card>
        @if (selectedTab() === 'formdata') {
          <ion-list inset class="form">
            <app-picker-row
              label="网点名称"
              required
              [control]="fields.branchName"
              (pick)="openDeviceBranchSelector()"
            />
            <app-picker-row
              label="工程师"
              hint="请选择工程师"
              [control]="fields.executorTemp"
              [text]="entered().executorName"
              (pick)="openCorpUserSelector()"
            />
            <app-tick-row
              label="其他部门工程师(用于跨服务站维护)"
              [control]="fields.isOtherExecutorFlag"
              (ionChange)="hasOtherExecutor()"
            />
            @if (entered().isOtherExecutorFlag) {
              <app-picker-row
                label="其他部门工程师"
                hint="请选择其他部门工程师"
                [control]="fields.otherExecutor"
                [text]="entered().otherExecutorName"
                (pick)="openOtherCorpUserSelector()"
              />
            }
          </ion-list>
          <ion-list inset class="form">
            <app-date-time-row label="预约时间" [control]="fields.reserveDateTime" />
            <app-tick-row label="行方原因长时间预约" [control]="fields.isBankPreLongTimeFlag" />
            <app-text-area-row
              label="任务描述"
              required
              hint="不能超过1000个字符或者500个汉字"
              [control]="fields.taskNote"
              [lines]="6"
            />
          </ion-list>
        }
      }
    </ion-content>
    @if (selectedTab() === 'formdata') {
      <ion-footer [ready]="!!step.data()" [submit]="submit" />
    }
  `,
})
export class WorkAdd {
  private readonly selectors = inject(KlSelectorService);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);

  /** In the order in which a submit names what is missing. */
  private readonly form = inject(NonNullableFormBuilder).group({
    bankCode: ['', required('【客户名称】不能为空，请先转处理')],
    bureauCode: '',
    branchName: ['', required('【网点】不能为空')],
    taskNote: ['', [required('任务描述'), maxLength(1000)]],
    executorTemp: ['', rule('工程师不能为空')],
    executorName: '',
    otherExecutor: [
      { value: '', disabled: true },
      rule('勾选了其他部门工程师，其他部门工程师不能为空'),
    ],
    otherExecutorName: '',
    reserveDateTime: '',
    isBankPreLongTimeFlag: false,
    isOtherExecutorFlag: false,
  });
  protected readonly fields = this.form.controls;
  protected readonly entered = computed(() => live(this.form).getRawValue());

  protected readonly step = new RepairStepForm('add', this.form, ({ workOrderDto }) => ({
    ...workOrderDto,
    executorTemp: workOrderDto?.executor,
  }));

  private readonly workOrderRemote = computed(() => this.step.data()?.workOrderDto ?? {});
  protected readonly rows = computed((): Fact[] => [
    { label: '服务站', value: this.workOrderRemote().bureauName },
    { label: '客户名称', value: this.workOrderRemote().bankName },
  ]);

  protected readonly tabs = tabs;
  protected readonly selectedTab = signal('formdata');

  constructor() {
    // Bank and station can't be entered here, and may be others after a refusal.
    effect(() => {
      const { bankCode = '', bureauCode = '' } = this.workOrderRemote();
      this.form.patchValue({ bankCode, bureauCode });
    });
    this.fields.isOtherExecutorFlag.valueChanges.pipe(takeUntilDestroyed()).subscribe((isOther) => {
      // A disabled field isn't asked for.
      const { executorTemp, otherExecutor } = this.fields;
      (isOther ? executorTemp : otherExecutor).disable();
      (isOther ? otherExecutor : executorTemp).enable();
    });
  }

  /** Choosing one empties the other. */
  protected hasOtherExecutor(): void {
    const isOther = this.fields.isOtherExecutorFlag.value;
    enter(
      this.form,
      isOther
        ? { executorTemp: '', executorName: '' }
        : { otherExecutor: '', otherExecutorName: '' },
    );
  }

  protected readonly openDeviceBranchSelector = once(async () => {
    const { bankCode, bureauCode: serviceBranch, branchName } = this.form.getRawValue();
    if (!bankCode) return this.messages.presentToast('报修客户为空,请先转处理!');
    const chosen = await this.selectors.createDeviceBranchSelector({
      bankCode,
      bankName: this.workOrderRemote().bankName,
      serviceBranch,
      branchName,
    });
    if (chosen) enter(this.form, { branchName: chosen.branchName });
  });

  protected readonly openCorpUserSelector = once(async () => {
    const { executorTemp, executorName, bureauCode: serviceBranch } = this.form.getRawValue();
    const chosen = await this.selectors.createEngineerSelector({
      engineerId: executorTemp,
      engineerName: executorName,
      serviceBranch,
    });
    if (!chosen) return;
    enter(this.form, { executorTemp: chosen.engineerId, executorName: chosen.engineerName });
  });

  protected readonly openOtherCorpUserSelector = once(async () => {
    const { otherExecutor: engineerId, otherExecutorName: engineerName } = this.form.getRawValue();
    const chosen = await this.selectors.createEngineerSelector({ engineerId, engineerName });
    if (!chosen) return;
    const { engineerId: otherExecutor, engineerName: otherExecutorName } = chosen;
    enter(this.form, { otherExecutor, otherExecutorName });
  });

  protected readonly submit = this.step.submission(
    () => this.check.passes(this.form),
    () => {
      const form = this.form.getRawValue();
      return {
        ...form,
        isBankPreLongTime: form.isBankPreLongTimeFlag ? 'Y' : 'N',
        isOtherExecutor: form.isOtherExecutorFlag ? 'Y' : 'N',
        executor: form.isOtherExecutorFlag ? form.otherExecutor : form.executorTemp,
        faultRepairId: this.step.repair().id,
      };
    },
  );
}
