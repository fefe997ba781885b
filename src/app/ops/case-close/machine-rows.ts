import { Component, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { lineBelow } from '../../shared/rows/form-row';

/** One question about several machines: it stands above their rows, whose labels are small. */
@Component({
  selector: 'app-machine-rows',
  imports: [IonItem, IonLabel],
  template: `
    <ion-item lines="none">
      <ion-label>{{ heading() }}</ion-label>
    </ion-item>
    <div><ng-content /></div>
  `,
  styles: [
    lineBelow,
    `
      ion-item {
        --color: var(--ion-text-color) !important;
        --min-height: 40px;
        font-weight: 600;
      }

      div ::ng-deep :is(ion-label, .label-text) {
        font-size: var(--text-sm);
      }

      div ::ng-deep ion-input .label-text-wrapper {
        flex-shrink: 0;
        max-width: calc(100% - 5.6em);
        margin-inline-end: var(--space-2);
      }
    `,
  ],
})
export class MachineRows {
  readonly heading = input.required<string>();
}
