import { booleanAttribute, Component, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonNote } from '@ionic/angular/ion-note';

/** A value among a form's rows that can't be changed there; instead of `value`, something can stand inside. */
@Component({
  selector: 'app-read-row',
  imports: [IonItem, IonLabel, IonNote],
  template: `
    <ion-item>
      @if (long()) {
        <ion-label>
          {{ label() }}
          <p>{{ value() }}</p>
        </ion-label>
      } @else {
        <ion-label [class.required]="required()">{{ label() }}</ion-label>
        <ion-note slot="end">
          <ng-content>{{ value() }}</ng-content>
        </ion-note>
      }
    </ion-item>
  `,
  styles: `
    /* Ionic draws no line below an only child, which an item is in its row. */
    :host(:not(:last-child)) ion-item {
      --inner-border-width: 0 0 0.55px 0;
    }

    ion-item {
      --background: #f7f9f8;
    }

    p {
      margin: 6px 0 4px;
      color: var(--ion-text-color);
      font-size: var(--text-md);
      line-height: 1.4;
      white-space: pre-line;
    }
  `,
})
export class ReadRow {
  readonly label = input.required<string>();
  readonly value = input<string | number | null>();
  readonly required = input(false, { transform: booleanAttribute });
  /** Puts a text of several lines below its label. */
  readonly long = input(false, { transform: booleanAttribute });
}
