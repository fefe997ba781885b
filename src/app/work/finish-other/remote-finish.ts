import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { text } from '../../core/forms/form-fields';
import { FormValidators } from '../../core/forms/form-validators';
import { onPageOpen } from '../../core/pages/page-open';
import { PageRecord } from '../../core/records/page-record';
import { FormDraft } from '../../core/sending/form-draft';
import { submission } from '../../core/sending/submission';
import { Server } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { Facts } from '../../shared/cards/facts';
import type { CustomFieldData } from '../../shared/custom-fields/custom-field';
import { CustomFieldForm } from '../../shared/custom-fields/custom-field-form';
import { FormCheck } from '../../shared/forms/form-check';
import { formNeeds } from '../../shared/forms/form-waits';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { SelectRow } from '../../shared/rows/select-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import type { RemoteFinishRecord, RemoteWay } from '../finish/finish-record';
import { isFinished } from '../work-info';
import { WorkSteps } from '../work-steps';
import { nameWithin } from '../work-texts';

interface Kept {
  entered: Pick<RemoteFinishRecord, 'remoteWay' | 'description'>;
  customFields?: readonly CustomFieldData[];
}

/** The engineer has helped without going there. */
@Component({
  selector: 'app-wendro-work-to-remote-finish',
  imports: [
    CustomFieldForm,
    Facts,
    IonCard,
    IonContent,
    IonList,
    PageHeader,
    RecordLoading,
    SelectRow,
    SubmitFooter,
    TextAreaRow,
  ],
  template: `
    <ion-header pageTitle="服务完成" />
    <ion-content>
      <app-record-loading [record]="record" />
      @if (record.data()) {
        <ion-card><app-facts [rows]="facts()" /></ion-card>
        <ion-list inset class="form">
          <app-select-row
            dialog
            label="远程处理方式"
            hint=""
            [control]="fields.remoteWay"
            [options]="remoteWayList()"
            (empty)="remoteWays.reload({ busy: true })"
          />
          <app-text-area-row label="服务情况" hint="" [control]="fields.description" [max]="500" />
        </ion-list>
        <ion-list inset class="form">
          <custom-field [corpId]="corpId()" [data]="customFieldDataList()" [formType]="90" />
        </ion-list>
      }
    </ion-content>
    @if (record.data()) {
      <ion-footer [submit]="submit" />
    }
  `,
})
export class RemoteFinish {
  private readonly server = inject(Server);
  private readonly steps = inject(WorkSteps);
  private readonly check = inject(FormCheck);
  protected readonly corpId = inject(UserService).corpId;
  private readonly customFields = viewChild(CustomFieldForm);

  private workId = '';
  protected readonly record = new PageRecord(
    (options) => this.steps.load(this.workId, options),
    (_, kept?: Kept) => {
      this.form.reset(kept?.entered);
      this.customFieldDataList.set(kept?.customFields ?? []);
    },
  );
  protected readonly remoteWays = new PageRecord<RemoteWay[]>((options) =>
    this.server.post('/api/wendro/remote-way/list', {}, options),
  );
  protected readonly remoteWayList = computed(() =>
    (this.remoteWays.data() ?? []).map(({ id, name }) => ({ value: `${id}`, label: name })),
  );
  protected readonly customFieldDataList = signal<readonly CustomFieldData[]>([]);
  private readonly form = new FormGroup({
    remoteWay: text(FormValidators.required('远程处理方式')),
    description: text(FormValidators.required('服务情况')),
  });
  protected readonly fields = this.form.controls;
  private readonly draft = new FormDraft<Kept>(
    () =>
      this.record.data() && {
        entered: this.form.getRawValue(),
        customFields: this.customFields()?.customFieldDataList(),
      },
  );

  protected readonly facts = computed(() => {
    const work = this.record.data();
    return [
      { label: '出厂序列号', value: work?.serial },
      { label: '设备类型', value: work?.smallClassName },
      { label: '品牌型号', value: nameWithin(work?.brandName, work?.modelName) },
      { label: '服务请求', value: work?.serviceRequest },
      { label: '服务模式', value: '远程服务' },
    ];
  });

  constructor() {
    formNeeds(this.form, async () => !!(await this.customFields()?.isReady()));
    onPageOpen(({ workId = '' }) => {
      this.workId = workId;
      void this.record.open({ kept: this.draft.open(`remote finish ${workId}`) });
      void this.remoteWays.open();
    });
  }

  protected readonly submit = submission(this.draft, {
    check: () => this.check.passes(this.form),
    read: (): RemoteFinishRecord => ({
      workId: this.workId,
      ...this.form.getRawValue(),
      customFieldDataList: this.customFields()?.customFieldDataList() ?? [],
    }),
    send: (record, options) =>
      this.steps.send('/api/wendro/work-finish/engineer/remote/finish', record, options),
    proof: () => this.steps.proof(this.workId, isFinished),
    next: ({ workId }) => this.steps.showResult(workId, 'finish'),
  });
}
