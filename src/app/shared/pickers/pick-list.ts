import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { checkmark } from 'ionicons/icons';

/** Rows of which one can be chosen; rows of the picker's own go inside and stand first. */
@Component({
  selector: 'app-pick-list',
  imports: [IonIcon, IonItem, IonLabel, IonList],
  template: `
    <ion-list inset>
      <ng-content />
      @for (row of rows(); track row[key()]) {
        @let chosen = row[key()] === picked()?.[key()];
        <ion-item button [detail]="false" (click)="pick.emit(row)">
          <ion-label [color]="chosen ? 'primary' : undefined">
            {{ row[name()] }}
            @for (field of details(); track field) {
              <p>{{ row[field] }}</p>
            }
          </ion-label>
          @if (chosen) {
            <ion-icon slot="end" color="primary" [icon]="checkmark" />
          }
        </ion-item>
      }
    </ion-list>
  `,
})
export class PickList<Row extends object> {
  readonly rows = input.required<readonly Row[]>();
  /** The field that tells the rows apart. */
  readonly key = input.required<keyof Row>();
  /** The field that names a row. */
  readonly name = input.required<keyof Row>();
  /** Fields that stand below the name. */
  readonly details = input<readonly (keyof Row)[]>([]);
  readonly picked = input<Partial<Row>>();
  readonly pick = output<Row>();

  protected readonly checkmark = checkmark;
}
