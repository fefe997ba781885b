import { Component, inject, input, model, type ModelSignal } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { once } from '../../core/pages/once';
import { Overlays } from '../../core/pages/overlays';
import { lineBelow } from '../rows/form-row';

type DateText = string | null | undefined;

/** The first and the last day of a time, "yyyy-MM-dd", for the forms that narrow a list. */
@Component({
  selector: 'app-date-range',
  imports: [IonItem, IonLabel],
  template: `
    <ion-item lines="none">
      <ion-label>{{ label() }}</ion-label>
    </ion-item>
    <div>
      <button type="button" aria-label="开始日期" [class.set]="start()" (click)="choose(start)">
        {{ start() || '开始日期' }}
      </button>
      —
      <button type="button" aria-label="结束日期" [class.set]="end()" (click)="choose(end)">
        {{ end() || '结束日期' }}
      </button>
    </div>
  `,
  styles: [
    lineBelow,
    `
      div {
        display: flex;
        gap: var(--space-2);
        align-items: center;
        padding: 0 var(--space-4) var(--space-4);
      }

      button {
        flex: 1;
        min-height: 44px;
        border: 1px solid var(--control-border);
        border-radius: var(--radius-control);
        background: none;
        color: var(--text-muted);
        font-size: var(--text-md);
      }

      .set {
        color: var(--ion-text-color);
      }
    `,
  ],
})
export class DateRange {
  private readonly overlays = inject(Overlays);
  readonly label = input.required<string>();
  readonly start = model<DateText>();
  readonly end = model<DateText>();

  protected readonly choose = once(async (day: ModelSignal<DateText>) => {
    const { DateTimePicker } = await import('../rows/date-time-picker');
    const chosen = await this.overlays.openModal(
      DateTimePicker,
      { title: this.label(), value: day() ?? '', presentation: 'date' },
      { cssClass: 'modal-center-box' },
    );
    if (chosen) day.set(chosen);
  });
}
