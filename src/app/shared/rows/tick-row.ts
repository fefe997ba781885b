import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { Words } from '../controls/words';
import { FormRow, rowStyles } from './form-row';

/** Yes or no. */
@Component({
  selector: 'app-tick-row',
  imports: [IonCheckbox, ReactiveFormsModule, Words],
  template: `
    <div class="form-row">
      <ion-checkbox mode="md" [formControl]="control()"
        ><span [words]="label()"></span
      ></ion-checkbox>
    </div>
  `,
  styles: [rowStyles, 'ion-checkbox { width: 100%; padding-block: 12px; }'],
})
export class TickRow extends FormRow<boolean> {}
