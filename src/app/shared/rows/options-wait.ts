import { Component } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { isPageWaiting } from '../../core/server/repeat-lost';

/** Stands in a row without choices as long as they may still come. */
@Component({
  selector: 'app-options-wait',
  imports: [IonSpinner],
  template: `
    @if (isPageWaiting()) {
      <ion-spinner name="lines" />
    }
  `,
  styles: `
    /* Choices that are there in no time come without a sign. */
    ion-spinner {
      display: block;
      width: 20px;
      height: 20px;
      margin-inline-start: auto;
      animation: appear 0s 300ms backwards;
    }

    @keyframes appear {
      from {
        opacity: 0;
      }
    }
  `,
})
export class OptionsWait {
  protected readonly isPageWaiting = isPageWaiting;
}
