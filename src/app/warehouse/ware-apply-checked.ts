import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { overlayClose } from '../core/pages/overlays';
import type { WareApplyDraft } from './ware-apply-draft';
import { WareRow } from './ware-row';

/** The wares chosen so far; a tap beside it closes it. */
@Component({
  selector: 'app-ware-apply-checked',
  imports: [IonButton, IonContent, IonFooter, IonHeader, IonTitle, IonToolbar, WareRow],
  template: `
    <ion-header>
      <ion-toolbar><ion-title>已选物料</ion-title></ion-toolbar>
    </ion-header>
    <ion-content>
      <!-- Without a list around them: the rows are white, as is the modal. -->
      @for (ware of draft().wares(); track $index) {
        @if (ware.qty) {
          <app-ware-row [ware]="ware" (changed)="draft().setWareNumber($event, $index)" />
        }
      }
    </ion-content>
    <ion-footer>
      <ion-toolbar>
        <div class="actions">
          <p>
            @if (draft().checkNum(); as checkNum) {
              已选物料 <b>{{ checkNum }}</b>
            } @else {
              暂未选物料
            }
          </p>
          <ion-button (click)="close(true)">提交</ion-button>
        </div>
      </ion-toolbar>
    </ion-footer>
  `,
  styles: `
    ion-content {
      --background: var(--ion-item-background);
    }

    p {
      flex: 1;
      align-self: center;
      margin: 0 0 0 var(--space-1);
    }
  `,
})
export class WareApplyChecked {
  readonly draft = input.required<WareApplyDraft>();
  /** True: the request is to be sent. */
  readonly close = overlayClose<boolean>();
}
