import { Component, input, output } from '@angular/core';
import { IonChip } from '@ionic/angular/ion-chip';
import { Words } from '../../shared/controls/words';
import type { Item } from '../../shared/pickers/item-single-picker';

/** Short names of which one is chosen, three in a row. */
@Component({
  selector: 'app-chip-choice',
  imports: [IonChip, Words],
  template: `
    <div class="chips">
      @for (item of items(); track item.id) {
        @let on = item.id === picked();
        <ion-chip role="button" [class.on]="on" [attr.aria-pressed]="on" (click)="pick.emit(item)">
          <span [words]="item.name"></span>
        </ion-chip>
      }
    </div>
  `,
  styles: `
    .chips {
      margin: var(--space-3);
      padding: 0;
      border: 0;
    }
  `,
})
export class ChipChoice {
  readonly items = input.required<readonly Item[]>();
  readonly picked = input<string>();
  readonly pick = output<Item>();
}
