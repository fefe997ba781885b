import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { scanOutline } from 'ionicons/icons';
import { ScanButton } from '../scanner/scan-button';
import { FormRow, rowStyles } from './form-row';

/** A code that is scanned or typed: it has the width of the row, below its label. */
@Component({
  selector: 'app-scan-row',
  imports: [IonButton, IonIcon, IonInput, ReactiveFormsModule, ScanButton],
  template: `
    <div class="form-row">
      <ion-input
        labelPlacement="stacked"
        [class.required]="required()"
        [errorText]="errorText()"
        [formControl]="control()"
        [label]="label()"
        [maxlength]="max()"
        [placeholder]="placeholder()"
      />
      <ion-button slot="end" fill="outline" size="small" kl-qr-scanner (onScanned)="take($event)">
        <ion-icon slot="start" [icon]="scanOutline" />
        扫码
      </ion-button>
    </div>
  `,
  styles: [
    rowStyles,
    `
      ion-input {
        --padding-top: 2px;
        min-height: 70px;
      }

      ion-button {
        --border-radius: var(--radius-control);
        --padding-start: 12px;
        --padding-end: 12px;
        flex-shrink: 0;
        min-height: 44px;
        margin-inline: var(--space-3) 0;
        font-size: var(--text-md);
        font-weight: 600;
      }
    `,
  ],
})
export class ScanRow extends FormRow {
  override readonly hint = input('请输入');
  readonly max = input<number | null>(null);
  protected readonly scanOutline = scanOutline;

  protected take(text: string): void {
    this.control().markAsDirty();
    this.control().setValue(text);
  }
}
