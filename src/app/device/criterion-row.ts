import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { chevronForward, closeCircleOutline } from 'ionicons/icons';

/** A condition of a search: a tap chooses its value, the mark at the end takes that back. */
@Component({
  selector: 'app-criterion-row',
  imports: [IonButton, IonIcon, IonItem],
  template: `
    <ion-item>
      <button type="button" [disabled]="fixed()" (click)="pick.emit()">
        <span>{{ label() }}</span>
        <b [class.set]="value()">{{ value() || '全部' }}</b>
        @if (!value()) {
          <ion-icon [icon]="chevronForward" />
        }
      </button>
      @if (value()) {
        <ion-button
          slot="end"
          fill="clear"
          [attr.aria-label]="'清除' + label()"
          (click)="cleared.emit()"
        >
          <ion-icon slot="icon-only" [icon]="closeCircleOutline" />
        </ion-button>
      }
    </ion-item>
  `,
  styles: `
    /* Ionic draws no line below an only child, which the item is in its row. */
    :host(:not(:last-child)) ion-item {
      --inner-border-width: 0 0 0.55px 0;
    }

    button {
      flex: 1;
      display: flex;
      align-items: center;
      gap: var(--space-3);
      min-height: 48px;
      padding: 6px 0;
      background: none;
      color: inherit;
      font-size: inherit;
      line-height: 1.4;
      text-align: start;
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
      margin-inline-start: -4px;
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
