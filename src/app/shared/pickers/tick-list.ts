import { Component, computed, input, model } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { RowsEnd } from '../lists/rows-end';

/** Rows of which any number can be ticked; what was ticked stays so when a search hides it. */
@Component({
  selector: 'app-tick-list',
  imports: [IonCheckbox, IonItem, IonList, RowsEnd],
  template: `
    <ion-list inset>
      @for (row of offered().slice(0, end.reached()); track row[key()]) {
        <ion-item>
          <ion-checkbox [checked]="isPicked(row)" (ionChange)="toggle(row)">
            {{ row[name()] }}
          </ion-checkbox>
        </ion-item>
      }
    </ion-list>
    <app-rows-end #end [count]="offered().length" />
  `,
})
export class TickList<Row extends object> {
  readonly rows = input.required<readonly Row[]>();
  /** The field that tells the rows apart. */
  readonly key = input.required<keyof Row>();
  /** The field that names a row. */
  readonly name = input.required<keyof Row>();
  /** Keys of rows that are never shown. */
  readonly except = input<readonly unknown[]>([]);
  /** In the order of ticking. */
  readonly picked = model.required<readonly Row[]>();

  protected readonly offered = computed(() =>
    this.rows().filter((row) => !this.except().includes(row[this.key()])),
  );

  /** Ticks the row, or takes its tick away. */
  toggle(row: Row): void {
    this.picked.update((rows) =>
      this.isPicked(row) ? rows.filter((one) => !this.same(one, row)) : [...rows, row],
    );
  }

  protected isPicked(row: Row): boolean {
    return this.picked().some((one) => this.same(one, row));
  }

  private same(one: Row, other: Row): boolean {
    return one[this.key()] === other[this.key()];
  }
}
