import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';

/** Heads the rows that follow it in a list, with what can be done with them; an icon stands inside. */
@Component({
  selector: 'app-head-row',
  imports: [IonButton, IonIcon, IonItem, IonLabel],
  template: `
    <ion-item lines="none">
      <ng-content />
      <ion-label>{{ heading() }}</ion-label>
      @if (action(); as action) {
        <ion-button slot="end" fill="clear" [attr.aria-label]="action" (click)="acted.emit()">
          @if (actionIcon(); as icon) {
            <ion-icon slot="icon-only" color="medium" [icon]="icon" />
          } @else {
            {{ action }}
          }
        </ion-button>
      }
    </ion-item>
  `,
  styles: `
    :host {
      display: block;
    }

    ion-item {
      --color: var(--ion-text-color);
      font-weight: 600;
    }

    ion-item > ::ng-deep ion-icon {
      margin-inline-end: 6px;
      font-size: 20px;
    }

    ion-button {
      --padding-start: 12px;
      --padding-end: 12px;
      min-height: 44px;
      margin: 0 -12px 0 0;
      font-size: var(--text-md);
      font-weight: 600;
      /* An action that has just appeared can't be hit by the second tap of a double tap. */
      animation: settle 0.4s;
    }

    @keyframes settle {
      from,
      to {
        pointer-events: none;
      }
    }
  `,
})
export class HeadRow {
  readonly heading = input.required<string>();
  readonly action = input<string>();
  /** An icon in place of the action's name. */
  readonly actionIcon = input<string>();
  readonly acted = output<void>();
}
