import { Component, input, output } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonChip } from '@ionic/angular/ion-chip';
import { IonIcon } from '@ionic/angular/ion-icon';
import { close } from 'ionicons/icons';

/** What has been chosen so far; a tap takes it back. */
@Component({
  selector: 'app-picked-chips',
  imports: [IonCard, IonChip, IonIcon],
  template: `
    @if (rows().length) {
      <ion-card>
        <div class="chips">
          @for (row of rows(); track $index) {
            <ion-chip class="on" (click)="removed.emit(row)">
              {{ row[name()] }}<ion-icon [icon]="close" />
            </ion-chip>
          }
        </div>
      </ion-card>
    }
  `,
  styles: `
    ion-card {
      margin-bottom: 0;
    }

    .chips {
      display: flex;
      flex-wrap: wrap;
      margin: 0;
      padding: var(--space-3);
      border: 0;
    }

    ion-icon {
      flex: none;
    }
  `,
})
export class PickedChips<Row extends object> {
  readonly rows = input.required<readonly Row[]>();
  readonly name = input.required<keyof Row>();
  readonly removed = output<Row>();

  protected readonly close = close;
}
