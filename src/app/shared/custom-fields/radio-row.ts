import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonNote } from '@ionic/angular/ion-note';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { choicesOf } from '../rows/choices';
import { FormRow, rowStyles } from '../rows/form-row';
import type { Option } from '../rows/option';

/** One choice, with all that there are in sight. */
@Component({
  selector: 'app-radio-row',
  imports: [IonItem, IonLabel, IonNote, IonRadio, IonRadioGroup, ReactiveFormsModule],
  template: `
    <ion-radio-group [formControl]="control()">
      <ion-item lines="none">
        <ion-label [class.required]="required()">{{ label() }}</ion-label>
        <ion-note slot="end" color="danger">{{ missing() }}</ion-note>
      </ion-item>
      @for (option of choices(); track option.value) {
        <ion-item>
          <ion-radio justify="start" labelPlacement="end" mode="md" [value]="option.value">
            {{ option.label }}
          </ion-radio>
        </ion-item>
      }
    </ion-radio-group>
  `,
  styles: [
    rowStyles,
    `
      :host(:not(:last-child)) ion-item:last-of-type {
        --inner-border-width: 0 0 0.55px 0;
      }
    `,
  ],
})
export class RadioRow extends FormRow {
  readonly options = input.required<readonly Option<string>[]>();

  protected readonly choices = choicesOf(this);
}
