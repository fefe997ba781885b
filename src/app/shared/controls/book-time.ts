import { Component, signal } from '@angular/core';
import { IonChip } from '@ionic/angular/ion-chip';
import { IonContent } from '@ionic/angular/ion-content';
import { overlayClose } from '../../core/pages/overlays';
import { ModalHeader } from '../pages/modal-header';

/** Both in milliseconds since 1970. */
export interface BookTime {
  startDate: number;
  endDate: number;
}

/** Chooses some hours of today or one of the next two days; for a modal of class "modal-four-screen". */
@Component({
  selector: 'app-book-time',
  imports: [IonChip, IonContent, ModalHeader],
  template: `
    <ion-header
      modalTitle
      [ready]="span().length === 2"
      (cancelled)="close()"
      (confirmed)="confirm()"
    />
    <ion-content>
      <div class="ion-padding">
        <div class="chips">
          @for (name of days; track name; let day = $index) {
            <ion-chip [class.on]="day === selectedDay()" (click)="selectedDay.set(day)">
              {{ name }}
            </ion-chip>
          }
        </div>
        <div class="chips hours">
          @for (hour of hours; track hour) {
            <ion-chip [class.on]="span().includes(hour)" (click)="choose(hour)">{{
              hour
            }}</ion-chip>
          }
        </div>
      </div>
    </ion-content>
  `,
  styles: `
    .ion-padding {
      display: grid;
      grid-template-columns: 1fr 2fr;
      align-items: start;
      gap: var(--space-4);
    }

    .chips {
      grid-template-columns: 1fr;
      margin: 0;
      padding: 0;
      border: 0;
    }

    .hours {
      grid-template-columns: repeat(5, 1fr);
    }
  `,
})
export class BookTimePicker {
  readonly close = overlayClose<BookTime>();

  protected readonly days = ['今天', '明天', '后天'];
  protected readonly hours = Array.from({ length: 13 }, (_, index) => index + 8);
  protected readonly selectedDay = signal(0);
  /** The first and the last hour, as far as they are chosen. */
  protected readonly span = signal<readonly number[]>([]);
  /** The day on which the picker opened: it may be past midnight when the user is done. */
  private readonly today = new Date();

  protected choose(hour: number): void {
    this.span.update((span) =>
      span.length === 1 ? [...span, hour].sort((a, b) => a - b) : [hour],
    );
  }

  protected confirm(): void {
    const [startDate, endDate] = this.span().map((hour) => {
      const day = this.today.getDate() + this.selectedDay();
      return new Date(this.today.getFullYear(), this.today.getMonth(), day, hour).getTime();
    });
    this.close({ startDate, endDate });
  }
}
