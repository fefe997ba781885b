import { Component, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { overlayClose } from '../../core/pages/overlays';

/** Takes an address that the map doesn't know; for a modal of class "modal-center-box". */
@Component({
  selector: 'app-address-edit',
  imports: [IonButton, IonFooter, IonItem, IonList, IonTextarea, IonToolbar],
  template: `
    <ion-list class="form">
      <ion-item lines="none">
        <ion-textarea
          label="修改地址"
          labelPlacement="stacked"
          [rows]="3"
          [value]="address()"
          (ionInput)="address.set($event.detail.value ?? '')"
        />
      </ion-item>
    </ion-list>
    <ion-footer>
      <ion-toolbar>
        <div class="actions">
          <ion-button fill="outline" (click)="close()">取消</ion-button>
          <ion-button [disabled]="!address().trim()" (click)="close(address())">确认</ion-button>
        </div>
      </ion-toolbar>
    </ion-footer>
  `,
})
export class AddressEdit {
  /** The address so far. */
  readonly addressPre = input('');
  readonly close = overlayClose<string>();

  protected readonly address = linkedSignal(this.addressPre);
}
