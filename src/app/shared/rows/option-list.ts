import { Component, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { overlayClose } from '../../core/pages/overlays';
import type { Option } from './option';

/** The choices of a row, in a popover. */
@Component({
  selector: 'app-option-list',
  imports: [IonItem, IonList, IonRadio, IonRadioGroup],
  template: `
    <ion-list>
      <ion-radio-group [value]="chosen()">
        @for (option of options(); track option; let last = $last) {
          <ion-item [lines]="last ? 'none' : 'inset'">
            <ion-radio [value]="option" (click)="close(option)">{{ option.label }}</ion-radio>
          </ion-item>
        }
      </ion-radio-group>
    </ion-list>
  `,
  styles: `
    ion-radio::part(label) {
      white-space: normal;
    }
  `,
})
export class OptionList<Value> {
  readonly options = input.required<readonly Option<Value>[]>();
  readonly chosen = input<Option<Value>>();
  readonly close = overlayClose<Option<Value>>();
}
