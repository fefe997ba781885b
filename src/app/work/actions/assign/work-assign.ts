import { Component, computed, inject } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { FormValidators } from '../../../core/forms/form-validators';
import { live } from '../../../core/forms/live';
import { once } from '../../../core/pages/once';
import { asPage, Overlays } from '../../../core/pages/overlays';
import { onPageOpen } from '../../../core/pages/page-open';
import { PageRecord } from '../../../core/records/page-record';
import { submission } from '../../../core/sending/submission';
import { Facts } from '../../../shared/cards/facts';
import { enter, EntryDraft } from '../../../shared/forms/entry-draft';
import { FormCheck } from '../../../shared/forms/form-check';
import { SubmitFooter } from '../../../shared/forms/submit-footer';
import { PageHeader } from '../../../shared/pages/page-header';
import { RecordLoading } from '../../../shared/pages/record-loading';
import type { Engineer } from '../../../shared/pickers/engineer-picker';
import { PickerRow } from '../../../shared/rows/picker-row';
import { WorkSteps } from '../../work-steps';
import { timeText } from '../../work-texts';

/** The dispatcher chooses the engineers who are to carry out an order. */
@Component({
  selector: 'app-wendro-work-assign',
  imports: [
    Facts,
    IonCard,
    IonContent,
    IonList,
    PageHeader,
    PickerRow,
    RecordLoading,
    SubmitFooter,
  ],
  template: `
    <ion-header pageTitle="派单" />
    <ion-content>
      <app-record-loading [record]="workDto" />
      @if (workDto.data()) {
        <ion-card><app-facts [rows]="rows()" /></ion-card>
        <ion-list inset class="form">
          <app-picker-row
            label="指派工程师"
            hint="请选择需指派的工程师"
            [control]="form.controls.engineers"
            [text]="userNames()"
            (pick)="selectAssign()"
          />
        </ion-list>
      }
    </ion-content>
    <ion-footer text="确定派单" [ready]="!!workDto.data()" [submit]="assignWork" />
  `,
})
export class WorkAssign {
  private readonly steps = inject(WorkSteps);
  private readonly overlays = inject(Overlays);
  private readonly check = inject(FormCheck);

  private workId = '';
  protected readonly workDto = new PageRecord((options) => this.steps.load(this.workId, options));
  protected readonly form = inject(NonNullableFormBuilder).group({
    engineers: [[] as readonly Engineer[], FormValidators.rule('请先选择工程师！')],
  });
  private readonly draft = new EntryDraft(this.form);
  protected readonly userNames = computed(() =>
    (live(this.form.controls.engineers).value ?? []).map(({ userName }) => userName).join(),
  );

  protected readonly rows = computed(() => {
    const work = this.workDto.data();
    const ofCustomer = Number(work?.customCorp) > 0;
    return [
      { label: '客户', value: work?.customCorpName, show: ofCustomer },
      { label: '设备网点', value: work?.deviceBranchName, show: ofCustomer },
      { label: '联系人', value: work?.contactName },
      { label: '联系电话', value: work?.contactPhone },
      { label: '工单类型', value: work?.workTypeName },
      { label: '产品', value: work?.smallClassName },
      { label: '服务请求', value: work?.serviceRequest },
      { label: '预约时间', value: timeText(work?.bookTimeEnd) },
      { label: '地址', value: work?.address },
      { label: '服务网点', value: work?.serviceBranchName },
    ];
  });

  constructor() {
    onPageOpen(({ workId = '' }) => {
      this.workId = workId;
      void this.draft.restore(`assign ${workId}`);
      void this.workDto.open();
    });
  }

  protected readonly selectAssign = once(async () => {
    const { serviceBranch = '', serviceBranchName = '' } = this.workDto.data() ?? {};
    const { EngineerPicker } = await import('../../../shared/pickers/engineer-picker');
    const picked = await this.overlays.openModal(
      EngineerPicker,
      {
        workId: this.workId,
        engineers: this.form.controls.engineers.value,
        serviceBranch: { branchId: serviceBranch, branchName: serviceBranchName },
      },
      asPage,
    );
    if (picked) enter(this.form, { engineers: picked });
  });

  protected readonly assignWork = submission(this.draft, {
    check: () => this.check.passes(this.form),
    read: () => {
      const { engineers } = this.form.getRawValue();
      const assignEngineerList = engineers.map((one) => ({ ...one, isChecked: true }));
      return { workId: this.workId, assignEngineerList };
    },
    send: (body, options) => this.steps.send('/api/wendro/work-assign/assign', body, options),
    proof: () =>
      this.steps.proof(
        this.workId,
        ({ assignEngineerList = [] }, sent: { assignEngineerList: Engineer[] }) =>
          sent.assignEngineerList.every(({ userId }) =>
            assignEngineerList.some((one) => one.userId === userId),
          ),
      ),
    next: ({ workId }) => this.steps.showResult(workId, 'assign'),
  });
}
