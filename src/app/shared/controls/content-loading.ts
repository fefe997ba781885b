import { booleanAttribute, Component, DestroyRef, inject, input, signal } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';

/** Shows a spinner in place of what stands inside; with `over`, above what fills the page. */
@Component({
  selector: 'vek-content-loading',
  imports: [IonSpinner],
  template: `
    @if (isLoading()) {
      <div>
        @if (isLong()) {
          <ion-spinner name="lines" />
        }
      </div>
    } @else {
      <ng-content />
    }
  `,
  styles: `
    :host {
      display: block;
    }

    :host([over]) {
      position: absolute;
      inset: 0;
      z-index: 1;
      pointer-events: none;
    }

    div {
      display: grid;
      height: var(--loading-height, 70vh);
      place-content: center;
    }
  `,
})
export class ContentLoading {
  readonly isLoading = input(false, { transform: booleanAttribute });
  /** A screen that has its data in no time is drawn without a sign of loading. */
  protected readonly isLong = signal(false);

  constructor() {
    const timer = setTimeout(() => this.isLong.set(true), 150);
    inject(DestroyRef).onDestroy(() => clearTimeout(timer));
  }
}
