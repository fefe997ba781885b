import { Component, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonNote } from '@ionic/angular/ion-note';
import { chevronDown, chevronForward } from 'ionicons/icons';

/** A condition of a filter, with what it is narrowed to. */
@Component({
  selector: 'app-filter-row',
  imports: [IonItem, IonLabel, IonNote],
  template: `
    <ion-item
      button
      detail
      [detailIcon]="open() ? chevronDown : chevronForward"
      [lines]="open() ? 'none' : undefined"
    >
      <ion-label>{{ label() }}</ion-label>
      <ion-note slot="end" [color]="value() ? 'primary' : 'medium'">{{
        value() || '全部'
      }}</ion-note>
    </ion-item>
  `,
  styles: `
    /* Ionic draws no line below an only child, which the item is in its row. */
    ion-item:only-child:not(.item-lines-none) {
      --inner-border-width: 0 0 0.55px 0;
    }
  `,
})
export class FilterRow {
  readonly label = input.required<string>();
  readonly value = input<string>();
  readonly open = input(false);

  protected readonly chevronDown = chevronDown;
  protected readonly chevronForward = chevronForward;
}
