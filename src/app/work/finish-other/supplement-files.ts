import { Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { MessageService } from '../../core/pages/message.service';
import { onPageOpen } from '../../core/pages/page-open';
import { PageRecord } from '../../core/records/page-record';
import { submission } from '../../core/sending/submission';
import type { CallOptions } from '../../core/server/server';
import { EntryDraft, enter, type Entries } from '../../shared/forms/entry-draft';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { ConfigItem, supplementItemIdList } from '../config/config-items';
import { DataConfigService, ServiceConfig } from '../config/data-config.service';
import { FinishFiles } from '../finish/finish-files';
import { FinishFilesRows } from '../finish/finish-files-rows';
import { FinishSignature } from '../finish/finish-signature';
import { SignatureRow } from '../finish/signature-row';
import { hasPictures } from '../finish/stored-finish';
import type { WorkDetail } from '../work-record';
import { WorkSteps } from '../work-steps';

/** Brings the pictures or the signature that a finished order still lacks. */
@Component({
  selector: 'app-work-supplement-files',
  imports: [
    FinishFilesRows,
    IonContent,
    IonList,
    PageHeader,
    RecordLoading,
    SignatureRow,
    SubmitFooter,
  ],
  template: `
    <ion-header pageTitle="补充附件或签名" />
    <ion-content>
      <app-record-loading [record]="record" />
      @if (record.data()) {
        <app-finish-files-rows [files]="files" />
        <ion-list inset class="form">
          <app-signature-row [control]="signature.form.controls.status" [signature]="signature" />
        </ion-list>
      }
    </ion-content>
    @if (record.data()) {
      <ion-footer [submit]="submit" />
    }
  `,
})
export class SupplementFiles {
  private readonly steps = inject(WorkSteps);
  private readonly dataConfigService = inject(DataConfigService);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);

  private workId = '';
  private kept: Promise<Entries | undefined> = Promise.resolve(undefined);
  private config = new ServiceConfig();
  protected readonly record = new PageRecord<WorkDetail>((options) => this.load(options));
  protected readonly files = new FinishFiles();
  protected readonly signature = new FinishSignature({
    contactPhone: () => this.record.data()?.contactPhone ?? null,
    requireSign: () => this.config.isOn(ConfigItem.FINISH_REQUIRE_CUSTOM_SIGN),
  });
  /** In the order in which a submit names what is wrong. */
  private readonly form = new FormGroup({
    pictures: this.files.form,
    signature: this.signature.form,
  });
  private readonly draft = new EntryDraft(this.form);

  constructor() {
    onPageOpen(({ workId = '' }) => {
      const kept = this.draft.open(`supplement files ${workId}`);
      this.workId = workId;
      this.form.reset();
      this.kept = kept;
      void this.record.open();
    });
  }

  /** The form needs the demander's configuration too, which may require a signature. */
  private async load(options: CallOptions) {
    const { workId } = this;
    const [reply, config, kept] = await Promise.all([
      this.steps.load(workId, options),
      this.dataConfigService.getDemanderConfigData(workId, supplementItemIdList, options),
      this.kept,
    ]);
    const work = reply?.data;
    if (!work || !config) return undefined;
    return {
      data: work,
      begin: () => {
        this.config = config;
        this.files.openFinished(work);
        this.signature.open(work);
        if (!kept) return;
        enter(this.form, kept);
        this.signature.restored();
      },
    };
  }

  protected readonly submit = submission(this.draft, {
    check: () => {
      const question = () => !this.files.isComplete() && '上传附件不符合要求，是否之后补传';
      return this.check.passes(this.form, question);
    },
    read: () => {
      const { workType, workSysType, serviceCorp, demanderCorp, contactPhone } =
        this.record.data() ?? {};
      return {
        workId: this.workId,
        workType,
        workSysType,
        serviceCorp,
        demanderCorp,
        contactPhone,
        ...this.signature.toRecord(),
        ...this.files.toRecord(),
      };
    },
    send: (record, options) =>
      this.steps.send('/api/wendro/work-finish/engineer/supplementFiles', record, options),
    proof: () => this.steps.proof(this.workId, hasPictures),
    taken: () => this.signature.keepForNextTime(),
    next: ({ workId }) => {
      void this.messages.presentToast('编辑成功！');
      return this.steps.showWork(workId);
    },
  });
}
