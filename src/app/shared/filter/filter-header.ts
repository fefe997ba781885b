import { Component, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { defineCustomElement } from '@ionic/core/components/ion-header.js';
import { chevronBack, refreshOutline } from 'ionicons/icons';

defineCustomElement();

/** The bar of a list's filter: `<ion-header filterHeader (left)="close()" (emptied)="reset()" />` */
@Component({
  selector: 'ion-header[filterHeader]',
  imports: [IonButton, IonButtons, IonIcon, IonToolbar],
  template: `
    <ion-toolbar>
      <ion-buttons slot="start">
        <ion-button class="back" aria-label="返回" (click)="left.emit()">
          <ion-icon slot="icon-only" [icon]="chevronBack" />
        </ion-button>
      </ion-buttons>
      <ion-buttons slot="end">
        <ion-button aria-label="重置" (click)="emptied.emit()">
          <ion-icon slot="icon-only" [icon]="refreshOutline" />
        </ion-button>
      </ion-buttons>
    </ion-toolbar>
  `,
})
export class FilterHeader {
  readonly left = output<void>();
  readonly emptied = output<void>();

  protected readonly chevronBack = chevronBack;
  protected readonly refreshOutline = refreshOutline;
}
