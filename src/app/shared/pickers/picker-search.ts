import { Component, input, output } from '@angular/core';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';

/** The search field above a picker's rows. */
@Component({
  selector: 'app-picker-search',
  imports: [IonSearchbar],
  template: `
    <ion-searchbar
      [debounce]="200"
      [placeholder]="hint()"
      [value]="text()"
      (ionInput)="searched.emit($event.detail.value ?? '')"
    />
  `,
})
export class PickerSearch {
  readonly hint = input.required<string>();
  /** What it holds at first. */
  readonly text = input('');
  /** The text, a moment after the last key; only typing fires it. */
  readonly searched = output<string>();
}
