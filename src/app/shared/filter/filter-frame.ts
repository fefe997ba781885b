import { Component, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonList } from '@ionic/angular/ion-list';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { FilterHeader } from './filter-header';

/** A modal that narrows a list, around its rows: `<app-filter-frame (left)="close()" …>` */
@Component({
  selector: 'app-filter-frame',
  imports: [FilterHeader, IonButton, IonContent, IonFooter, IonList, IonToolbar],
  template: `
    <ion-header filterHeader (left)="left.emit()" (emptied)="emptied.emit()" />
    <ion-content>
      <ion-list inset class="form"><ng-content /></ion-list>
    </ion-content>
    <ion-footer>
      <ion-toolbar>
        <div class="actions"><ion-button (click)="confirmed.emit()">查询</ion-button></div>
      </ion-toolbar>
    </ion-footer>
  `,
  styles: `
    /* The modal lays out its header, content and footer. */
    :host {
      display: contents;
    }

    /* What narrows the list is green, as in the other rows. */
    :host ::ng-deep app-select-row .value:not(.hint) {
      color: var(--ion-color-primary);
    }
  `,
})
export class FilterFrame {
  readonly left = output<void>();
  readonly emptied = output<void>();
  readonly confirmed = output<void>();
}
