import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { chevronForward, closeCircleOutline } from 'ionicons/icons';

/** A condition of a search: a tap chooses its value, the mark at the end takes that back. */
@Component({
  selector: 'app-criterion-row',
  imports: [IonButton, IonIcon],
  template: `
    <div class="form-row">
      <button type="button" [disabled]="fixed()" (click)="pick.emit()">
        <span>{{ label() }}</span>
        <b [class.set]="value()">{{ value() || '全部' }}</b>
        @if (!value()) {
          <ion-icon [icon]="chevronForward" />
        }
      </button>
      @if (value()) {
        <ion-button fill="clear" [attr.aria-label]="'清除' + label()" (click)="cleared.emit()">
          <ion-icon slot="icon-only" [icon]="closeCircleOutline" />
        </ion-button>
      }
    </div>
  `,
  styles: `
    /* Reaches to the card's edges, but for the mark. */
    button {
      flex: 1;
      display: flex;
      align-items: center;
      gap: var(--space-3);
      min-height: 48px;
      margin-inline-start: -16px;
      padding: 6px 0 6px 16px;
      background: none;
      color: inherit;
      font-size: inherit;
      line-height: 1.4;
      text-align: start;
    }

    button:only-child {
      margin-inline-end: -16px;
      padding-inline-end: 16px;
    }

    b {
      flex: 1;
      color: var(--text-muted);
      font-weight: 400;
      text-align: end;
    }

    .set {
      color: var(--ion-text-color);
    }

    button:enabled .set {
      color: var(--ion-color-primary);
    }

    button ion-icon {
      margin-inline: -4px -6px;
      opacity: 0.5;
      font-size: 18px;
    }

    ion-button {
      width: 44px;
      min-height: 44px;
      margin: 0 -12px 0 0;
    }
  `,
})
export class CriterionRow {
  readonly label = input.required<string>();
  readonly value = input<string>();
  /** Whether its value can be taken back, but no other one chosen. */
  readonly fixed = input(false);
  readonly pick = output<void>();
  readonly cleared = output<void>();

  protected readonly chevronForward = chevronForward;
  protected readonly closeCircleOutline = closeCircleOutline;
}
