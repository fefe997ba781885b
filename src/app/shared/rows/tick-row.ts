import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonItem } from '@ionic/angular/ion-item';
import { FormRow, rowStyles } from './form-row';

/** Yes or no. */
@Component({
  selector: 'app-tick-row',
  imports: [IonCheckbox, IonItem, ReactiveFormsModule],
  template: `
    <ion-item>
      <ion-checkbox mode="md" [formControl]="control()">{{ label() }}</ion-checkbox>
    </ion-item>
  `,
  styles: rowStyles,
})
export class TickRow extends FormRow<boolean> {}
