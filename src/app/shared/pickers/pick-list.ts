import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { checkmark } from 'ionicons/icons';
import { RowsEnd } from '../lists/rows-end';

export type Detail<Row> = keyof Row | ((row: Row) => string);

/** Rows of which one can be chosen; rows of the picker's own go inside and stand first. */
@Component({
  selector: 'app-pick-list',
  imports: [IonIcon, IonItem, IonLabel, IonList, RowsEnd],
  template: `
    <ion-list inset>
      <ng-content />
      @for (row of rows().slice(0, end.reached()); track row[key()]) {
        @let chosen = row[key()] === picked()?.[key()];
        <ion-item button [detail]="false" (click)="pick.emit(row)">
          <ion-label [color]="chosen ? 'primary' : undefined">
            @if (details().length) {
              <h2>{{ row[name()] }}</h2>
            } @else {
              {{ row[name()] }}
            }
            @for (detail of details(); track detail) {
              <p>{{ textOf(row, detail) }}</p>
            }
          </ion-label>
          @if (chosen) {
            <ion-icon slot="end" color="primary" aria-label="已选" [icon]="checkmark" />
          }
        </ion-item>
      }
    </ion-list>
    <app-rows-end #end [count]="rows().length" />
  `,
})
export class PickList<Row extends object> {
  readonly rows = input.required<readonly Row[]>();
  /** The field that tells the rows apart. */
  readonly key = input.required<keyof Row>();
  /** The field that names a row. */
  readonly name = input.required<keyof Row>();
  /** Fields, or texts made from several, that stand below the name. */
  readonly details = input<readonly Detail<Row>[]>([]);
  readonly picked = input<Partial<Row>>();
  readonly pick = output<Row>();

  protected readonly checkmark = checkmark;

  protected textOf(row: Row, detail: Detail<Row>): unknown {
    return typeof detail === 'function' ? detail(row) : row[detail];
  }
}
