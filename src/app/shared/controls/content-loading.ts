import { booleanAttribute, Component, input } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';

/** Shows a spinner in place of what stands inside. */
@Component({
  selector: 'vek-content-loading',
  imports: [IonSpinner],
  template: `
    @if (isLoading()) {
      <div><ion-spinner name="lines" /></div>
    } @else {
      <ng-content />
    }
  `,
  styles: `
    :host {
      display: block;
    }

    div {
      display: grid;
      height: 70vh;
      place-content: center;
    }
  `,
})
export class ContentLoading {
  readonly isLoading = input(false, { transform: booleanAttribute });
}
