import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { PasswordEye } from '../controls/password-eye';
import { FormRow, rowStyles } from './form-row';

/** Six to twenty letters, digits and marks, all of them ASCII, but no backtick. */
export const passwordPattern = /^[!-_a-~]{6,20}$/;

/** A password that is changed; the browser doesn't fill it in. */
@Component({
  selector: 'app-password-row',
  imports: [IonInput, PasswordEye, ReactiveFormsModule],
  template: `
    <div class="form-row">
      <ion-input
        type="password"
        autocomplete="new-password"
        labelPlacement="stacked"
        [class.required]="required()"
        [errorText]="errorText()"
        [formControl]="control()"
        [label]="label()"
        [placeholder]="placeholder()"
      >
        <app-password-eye slot="end" />
      </ion-input>
    </div>
  `,
  styles: rowStyles,
})
export class PasswordRow extends FormRow {
  override readonly hint = input('');
}
