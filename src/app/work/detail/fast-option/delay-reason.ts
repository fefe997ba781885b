import { Component, inject, input, type OnInit } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonList } from '@ionic/angular/ion-list';
import { firstFailure } from '../../../core/forms/first-failure';
import { MessageService } from '../../../core/pages/message.service';
import { overlayClose } from '../../../core/pages/overlays';
import { submission } from '../../../core/sending/submission';
import { localDate } from '../../../core/texts/utils';
import { EntryDraft } from '../../../shared/forms/entry-draft';
import { ModalHeader } from '../../../shared/pages/modal-header';
import { DateTimeRow } from '../../../shared/rows/date-time-row';
import { TextAreaRow } from '../../../shared/rows/text-area-row';
import type { WorkDetail } from '../../work-record';
import { WorkSteps } from '../../work-steps';
import { draftName } from './draft-name';

/** Puts off an order that is in service. */
@Component({
  selector: 'app-delay-reason',
  imports: [DateTimeRow, IonList, ModalHeader, TextAreaRow],
  template: `
    <ion-header [modalTitle]="title()" (cancelled)="close()" (confirmed)="submitReason()" />
    <ion-list class="form">
      <app-date-time-row
        label="延期时间"
        hint="请选择延期时间"
        required
        [control]="fields.delayDate"
      />
      <app-text-area-row
        label="延期原因"
        hint="原因详述..."
        required
        [control]="fields.delayReason"
        [max]="100"
      />
    </ion-list>
  `,
})
export class DelayReason implements OnInit {
  private readonly steps = inject(WorkSteps);
  private readonly messages = inject(MessageService);

  readonly work = input.required<WorkDetail>();
  readonly title = input.required<string>();
  readonly url = input.required<string>();
  /** With true once the order has been put off. */
  readonly close = overlayClose<true>();

  private readonly form = inject(NonNullableFormBuilder).group({ delayDate: '', delayReason: '' });
  protected readonly fields = this.form.controls;

  private readonly draft = new EntryDraft(this.form);

  ngOnInit(): void {
    void this.draft.restore(draftName(this.url(), this.work()));
  }

  protected readonly submitReason = submission(this.draft, {
    check: async () => {
      const { delayDate, delayReason } = this.form.getRawValue();
      // Without the server's clock, the phone's counts.
      const { currentTime = Date.now() } = this.work();
      const failure = firstFailure([
        () => (!delayDate || !delayReason) && '延期日期或延期原因必须填写！',
        () => localDate(delayDate).getTime() <= currentTime && '延期时间选择错误！',
      ]);
      if (failure) void this.messages.presentToast(failure);
      return !failure;
    },
    read: () => {
      const { delayDate, delayReason } = this.form.getRawValue();
      const { workId } = this.work();
      return { workId, delayReason, delayDate: localDate(delayDate).toISOString() };
    },
    send: (delay, options) => this.steps.send(this.url(), delay, options),
    proof: () => this.steps.proof(this.work().workId),
    next: () => this.close(true),
  });
}
