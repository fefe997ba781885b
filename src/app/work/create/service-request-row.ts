import { Component, output } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { FormRow, rowStyles } from '../../shared/rows/form-row';
import type { ServiceRequestInfo } from '../pickers/picker-records';
import { requestSummary } from './request-texts';

/** What is wrong with the machine, in full; on `pick` the screen lets the user describe it. */
@Component({
  selector: 'app-service-request-row',
  imports: [IonItem, IonLabel, IonTextarea],
  template: `
    <ion-item detail (click)="pick.emit()">
      <ion-textarea
        labelPlacement="stacked"
        readonly
        [autoGrow]="true"
        [class]="{ 'ion-invalid': error(), 'ion-touched': error() }"
        [errorText]="error()"
        [rows]="3"
        [value]="requestSummary(value())"
      >
        <ion-label slot="label" [class.required]="required()">{{ label() }}</ion-label>
      </ion-textarea>
    </ion-item>
  `,
  styles: rowStyles,
})
export class ServiceRequestRow extends FormRow<ServiceRequestInfo> {
  readonly pick = output<void>();

  protected readonly requestSummary = requestSummary;
}
