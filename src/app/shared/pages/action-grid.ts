import { Component, computed, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { Words } from '../controls/words';

/**
 * Any number of actions in a page's footer, three in a row. The next step is solid and closes the
 * last row, which it fills: it is always below the thumb.
 */
@Component({
  selector: 'app-action-grid',
  imports: [IonButton, Words],
  template: `
    <div class="actions" [style.--columns]="columns()">
      @for (action of actions(); track action.label) {
        @let isNext = action === next();
        <ion-button
          [class.next]="isNext"
          [disabled]="!!action.disabled"
          [fill]="isNext ? 'solid' : 'outline'"
          [style.grid-column]="isNext ? span() : null"
          (click)="picked.emit(action)"
        >
          <span [words]="action.label"></span>
        </ion-button>
      }
    </div>
  `,
  styles: `
    .actions {
      display: grid;
      grid-template-columns: repeat(var(--columns), minmax(0, 1fr));
    }

    ion-button {
      --padding-start: 4px;
      --padding-end: 4px;
    }

    /* Drawn last, but read out in its place among the others. */
    .next {
      order: 1;
    }
  `,
})
export class ActionGrid<Action extends { label: string; disabled?: boolean }> {
  readonly actions = input.required<readonly Action[]>();
  readonly next = input<Action>();
  readonly picked = output<Action>();

  protected readonly columns = computed(() =>
    this.next() ? 3 : Math.min(3, this.actions().length),
  );
  /** The next step fills what the others leave of the last row, or a row of its own. */
  protected readonly span = computed(() => `span ${3 - ((this.actions().length - 1) % 3)}`);
}
