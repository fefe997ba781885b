import { Component, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonNote } from '@ionic/angular/ion-note';
import { FormRow, rowStyles } from '../../shared/rows/form-row';
import type { FinishSignature } from './finish-signature';

/** The customer's signature, or why there is none; that of a finished order can't be changed. */
@Component({
  selector: 'app-signature-row',
  imports: [IonItem, IonLabel, IonNote],
  template: `
    @let from = signature();
    <ion-item
      [button]="!from.signatureUrl()"
      [detail]="!from.signatureUrl()"
      (click)="from.signatureUrl() || from.presentModal()"
    >
      <ion-label class="required">{{ label() }}</ion-label>
      @if (from.signatureUrl() || from.image(); as image) {
        <img slot="end" [alt]="label()" [src]="image" />
      } @else {
        <ion-note slot="end" [color]="error() ? 'danger' : undefined">
          {{ error() ?? from.statusName() }}
        </ion-note>
      }
    </ion-item>
  `,
  styles: [
    rowStyles,
    `
      img {
        width: 60px;
        height: 60px;
        margin-block: var(--space-2);
        border: 1px solid var(--ion-border-color);
        border-radius: var(--radius-small);
        object-fit: contain;
      }
    `,
  ],
})
export class SignatureRow extends FormRow {
  override readonly label = input('客户签名');
  readonly signature = input.required<FinishSignature>();
}
