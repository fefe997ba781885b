import { Component, inject, input } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonList } from '@ionic/angular/ion-list';
import { firstFailure } from '../../../core/first-failure';
import { MessageService } from '../../../core/message.service';
import { once } from '../../../core/once';
import { overlayClose } from '../../../core/overlays';
import { localDate } from '../../../core/utils';
import { ModalHeader } from '../../../shared/modal-header';
import { DateTimeRow } from '../../../shared/rows/date-time-row';
import { TextAreaRow } from '../../../shared/rows/text-area-row';
import { WorkSteps } from '../../work-steps';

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
export class DelayReason {
  private readonly steps = inject(WorkSteps);
  private readonly messages = inject(MessageService);

  readonly workId = input.required<string>();
  readonly title = input.required<string>();
  readonly url = input.required<string>();
  /** The server's clock; without it, the phone's counts. */
  readonly currentTime = input<number>();
  /** With true once the order has been put off. */
  readonly close = overlayClose<true>();

  private readonly form = inject(NonNullableFormBuilder).group({ delayDate: '', delayReason: '' });
  protected readonly fields = this.form.controls;

  protected readonly submitReason = once(async () => {
    const { delayDate, delayReason } = this.form.getRawValue();
    const time = localDate(delayDate);
    const failure = firstFailure([
      () => (!delayDate || !delayReason) && '延期日期或延期原因必须填写！',
      () => time.getTime() <= (this.currentTime() ?? Date.now()) && '延期时间选择错误！',
    ]);
    if (failure) return this.messages.presentToast(failure);
    const body = { workId: this.workId(), delayReason, delayDate: time.toISOString() };
    if (await this.steps.take(this.workId(), this.url(), body)) this.close(true);
  });
}
