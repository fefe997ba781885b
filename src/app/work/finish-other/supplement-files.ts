import { Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { MessageService } from '../../core/pages/message.service';
import { onPageOpen } from '../../core/pages/page-open';
import { PageRecord } from '../../core/records/page-record';
import { submission } from '../../core/sending/submission';
import { EntryDraft, enter, type Entries } from '../../shared/forms/entry-draft';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { ConfigItem, supplementItemIdList } from '../config/config-items';
import { FinishFiles } from '../finish/finish-files';
import { FinishFilesRows } from '../finish/finish-files-rows';
import { FinishNeeds } from '../finish/finish-needs';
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
  private readonly needs = inject(FinishNeeds);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);

  private workId = '';
  protected readonly record = new PageRecord(
    (options) => this.needs.load(this.workId, options, supplementItemIdList),
    ({ work }, kept?: Entries) => this.begin(work, kept),
  );
  protected readonly files = new FinishFiles();
  protected readonly signature = new FinishSignature({
    contactPhone: () => this.record.data()?.work.contactPhone ?? null,
    requireSign: () => !!this.record.data()?.config.isOn(ConfigItem.FINISH_REQUIRE_CUSTOM_SIGN),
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
      void this.record.open({ kept });
    });
  }

  private begin(work: WorkDetail, kept?: Entries): void {
    this.files.openFinished(work);
    this.signature.open(work);
    if (!kept) return;
    enter(this.form, kept);
    this.signature.restored();
  }

  protected readonly submit = submission(this.draft, {
    check: () => {
      const question = () => !this.files.isComplete() && '上传附件不符合要求，是否之后补传';
      return this.check.passes(this.form, question);
    },
    read: () => {
      const { workType, workSysType, serviceCorp, demanderCorp, contactPhone } =
        this.record.data()?.work ?? {};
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
