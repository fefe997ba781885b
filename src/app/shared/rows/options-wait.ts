import { Component } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { isPageWaiting } from '../../core/server/repeat-lost';

/** Shows, in a row without choices, that they are still on their way. */
@Component({
  selector: 'app-options-wait',
  imports: [IonSpinner],
  template: `
    @if (isPageWaiting()) {
      <ion-spinner name="lines" />
    }
  `,
  styles: `
    /* Most choices come before it appears. */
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
