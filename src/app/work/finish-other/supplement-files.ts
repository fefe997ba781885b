import { Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { MessageService } from '../../core/message.service';
import { once } from '../../core/once';
import { onPageOpen } from '../../core/page-open';
import { PageRecord } from '../../core/page-record';
import { EntryDraft, enter } from '../../shared/entry-draft';
import { FormCheck } from '../../shared/form-check';
import { PageHeader } from '../../shared/page-header';
import { RecordLoading } from '../../shared/record-loading';
import { SubmitFooter } from '../../shared/submit-footer';
import { ConfigItem, supplementItemIdList } from '../config/config-items';
import { DataConfigService, ServiceConfig } from '../config/data-config.service';
import { FinishFiles } from '../finish/finish-files';
import { FinishFilesRows } from '../finish/finish-files-rows';
import { FinishSignature } from '../finish/finish-signature';
import { SignatureRow } from '../finish/signature-row';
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
  private work?: WorkDetail;
  private config = new ServiceConfig();
  protected readonly record = new PageRecord<WorkDetail>(() => this.load());
  protected readonly files = new FinishFiles();
  protected readonly signature = new FinishSignature({
    contactPhone: () => this.work?.contactPhone ?? null,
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
      this.workId = workId;
      this.form.reset();
      void this.record.open();
    });
  }

  /** Without the demander's demands the customer could leave the signature out. */
  private async load() {
    const { workId } = this;
    const [reply, config, kept] = await Promise.all([
      this.steps.load(workId),
      this.dataConfigService.getDemanderConfigData(workId, supplementItemIdList),
      this.draft.open(`supplement files ${workId}`),
    ]);
    if (!reply?.data || !config || workId !== this.workId) return undefined;
    this.work = reply.data;
    this.config = config;
    this.files.getFileConfigList(reply.data);
    this.signature.open(reply.data);
    if (kept) {
      enter(this.form, kept);
      this.signature.restored();
    }
    return reply;
  }

  protected readonly submit = once(async () => {
    const { work } = this;
    const question = () => !this.files.isComplete() && '上传附件不符合要求，是否之后补传';
    if (!work || !(await this.check.passes(this.form, question))) return;
    const { workId, workType, workSysType, serviceCorp, demanderCorp, contactPhone } = work;
    const record = {
      workId,
      workType,
      workSysType,
      serviceCorp,
      demanderCorp,
      contactPhone,
      ...this.signature.toRecord(),
      ...this.files.toRecord(),
    };
    const taken = (now: WorkDetail) =>
      now.signatureStatus === record.signatureStatus && this.files.isStored(now);
    const address = '/api/wendro/work-finish/engineer/supplementFiles';
    if (!(await this.draft.sent(this.steps.send(address, record, taken)))) return;
    this.signature.refreshSignature();
    void this.messages.presentToast('编辑成功！');
    await this.steps.showWork(workId);
  });
}
