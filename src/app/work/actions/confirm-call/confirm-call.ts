import { Component, inject } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import type { AttachmentFile, FileRecord } from '../../../core/files/file';
import { FormValidators } from '../../../core/forms/form-validators';
import { MessageService } from '../../../core/pages/message.service';
import { onPageOpen } from '../../../core/pages/page-open';
import { Needed } from '../../../core/records/needed';
import { submission } from '../../../core/sending/submission';
import { path, Server } from '../../../core/server/server';
import { localDate, Utils } from '../../../core/texts/utils';
import { FileUpload } from '../../../shared/attachments/file-upload';
import { EntryDraft } from '../../../shared/forms/entry-draft';
import { FormCheck } from '../../../shared/forms/form-check';
import { formNeeds } from '../../../shared/forms/form-waits';
import { preset } from '../../../shared/forms/preset';
import { SubmitFooter } from '../../../shared/forms/submit-footer';
import { PageHeader } from '../../../shared/pages/page-header';
import { DateTimeRow } from '../../../shared/rows/date-time-row';
import { findFile } from '../../work-files';
import { WorkSteps } from '../../work-steps';

/** What is on record of the call with the customer. */
interface CallRecord {
  phoneConfirmTime?: number | string | null;
  phoneRecordFileInfo?: FileRecord | null;
}

/** The engineer has agreed with the customer on the phone, which a screenshot proves. */
@Component({
  selector: 'app-confirm-call',
  imports: [
    DateTimeRow,
    FileUpload,
    IonContent,
    IonList,
    PageHeader,
    ReactiveFormsModule,
    SubmitFooter,
  ],
  template: `
    <ion-header pageTitle="电话确认" />
    <ion-content>
      <ion-list inset class="form">
        <app-date-time-row
          label="电话确认时间"
          required
          hint="请选择电话确认时间"
          [control]="fields.phoneConfirmTime"
        />
        <vek-file-upload
          itemName="通话记录截图"
          least="1"
          required
          [formControl]="fields.fileList"
          [multiple]="false"
        />
      </ion-list>
    </ion-content>
    <ion-footer [submit]="submitData" />
  `,
})
export class ConfirmCall {
  private readonly server = inject(Server);
  private readonly steps = inject(WorkSteps);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);

  private workId = '';
  private readonly form = inject(NonNullableFormBuilder).group({
    phoneConfirmTime: ['', FormValidators.rule('电话确认时间不能为空！')],
    fileList: [[] as AttachmentFile[], FormValidators.rule('请上传通话记录截图！')],
  });
  protected readonly fields = this.form.controls;
  private readonly draft = new EntryDraft(this.form);

  private readonly call = new Needed<CallRecord | null>(
    null,
    (call) => call && this.showStored(call),
  );

  constructor() {
    // If the user has entered the time himself, no proposal is needed.
    const { phoneConfirmTime } = this.fields;
    formNeeds(this.form, async () => !!phoneConfirmTime.value || this.call.isThere());
    onPageOpen(({ workId = '' }) => {
      this.workId = workId;
      void this.draft.restore(`call ${workId}`);
      this.call.open(async (options) => {
        const address = path`/api/wendro/work-deal/${workId}`;
        const reply = await this.server.get<CallRecord | null>(address, { ...options, tell: true });
        return reply && (reply.data ?? null);
      });
    });
  }

  private showStored({ phoneConfirmTime, phoneRecordFileInfo }: CallRecord): void {
    const time = localDate(phoneConfirmTime || Date.now());
    preset(this.fields.phoneConfirmTime, Utils.fmtYMDHMS(time));
    if (phoneRecordFileInfo) preset(this.fields.fileList, [findFile(phoneRecordFileInfo)]);
  }

  protected readonly submitData = submission(this.draft, {
    check: () => this.check.passes(this.form),
    read: () => {
      const { phoneConfirmTime, fileList } = this.form.getRawValue();
      return {
        workId: this.workId,
        phoneConfirmTime: localDate(phoneConfirmTime).toISOString(),
        phoneRecordFile: fileList[0].id,
      };
    },
    send: (call, options) =>
      this.steps.send('/api/wendro/work-deal/engineer/phoneConfirm', call, options),
    // There may have been an earlier call.
    proof: () =>
      this.steps.proof(
        this.workId,
        ({ phoneConfirmTime }, sent: { phoneConfirmTime: string }) =>
          phoneConfirmTime === Date.parse(sent.phoneConfirmTime),
      ),
    next: ({ workId }) => {
      void this.messages.presentToast('电话确认成功');
      return this.steps.showResult(workId, 'phone');
    },
  });
}
