import { booleanAttribute, Component, computed, input, linkedSignal, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { star, starOutline } from 'ionicons/icons';
import { Words } from './words';

/** One entry for each count of stars, as a list or joined with commas. */
function split(entries: string | readonly string[]): readonly string[] {
  return typeof entries === 'string' ? entries.split(',') : entries;
}

/** A row of stars between two texts: what is rated, and what the number of stars means. */
@Component({
  selector: 'vek-item-img-star',
  imports: [IonIcon, Words],
  template: `
    <span [words]="isTurn() ? meaning() : leftLabel()"></span>
    @for (count of counts(); track count) {
      <button
        type="button"
        [attr.aria-label]="rightLabel()[count - 1]"
        [attr.inert]="nzDisabled() ? '' : null"
        (click)="choose(count)"
      >
        <ion-icon [icon]="count <= lit() ? star : starOutline" />
      </button>
    }
    @if (isTurn()) {
      <span [style]="leftLabelStyle()">{{ leftLabel() }}</span>
    } @else {
      <span [words]="meaning()"></span>
    }
  `,
  styles: `
    :host {
      display: grid;
      flex: 1;
      align-items: center;
    }

    button {
      min-height: 44px;
      padding: 0;
      background: none;
      color: var(--ion-color-primary);
      font-size: 20px;
    }

    span {
      padding-block: 4px;
      line-height: 1.25;
    }

    span:last-child {
      color: var(--text-muted);
      text-align: end;
    }
  `,
  host: { '[style.grid-template-columns]': 'columns()' },
})
export class StarRating {
  readonly num = input(0);
  readonly numCount = input(5);
  readonly rightLabel = input(split('非常不满意,不满意,一般,满意,非常满意'), { transform: split });
  readonly scores = input(split('1,2,3,4,5'), { transform: split });
  readonly leftLabel = input('', { transform: String });
  /** For the turned layout, where the two texts change places. */
  readonly leftLabelStyle = input('');
  readonly isTurn = input(false, { transform: booleanAttribute });
  readonly nzDisabled = input(false, { transform: booleanAttribute });
  /** The score of the tapped star. */
  readonly complete = output<string>();

  protected readonly star = star;
  protected readonly starOutline = starOutline;
  protected readonly lit = linkedSignal(() => this.num());
  protected readonly meaning = computed(() => this.rightLabel()[this.lit() - 1] ?? '');
  protected readonly counts = computed(() =>
    Array.from({ length: this.numCount() }, (_, index) => index + 1),
  );

  /** In twelfths of the row: more than five stars share what is left beside the texts. */
  protected readonly columns = computed(() => {
    const count = this.numCount();
    const [side, each] = count > 5 ? [2, 8 / count] : [(12 - count) / 2, 1];
    const text = `minmax(0, ${side}fr)`;
    return `${text} repeat(${count}, minmax(24px, ${each}fr)) ${text}`;
  });

  protected choose(count: number): void {
    this.lit.set(count);
    this.complete.emit(this.scores()[count - 1]);
  }
}
