import { Component, input, linkedSignal } from '@angular/core';
import { InView } from './in-view';

const step = 20;

/**
 * Stands below a list that is there as a whole, and knows how far the user has come. Only so many rows are
 * drawn, since the phone would stand still for thousands:
 * `@for (corp of corps().slice(0, end.reached()); …) {…}` and `<app-rows-end #end [count]="corps().length" />`
 */
@Component({
  selector: 'app-rows-end',
  imports: [InView],
  template: `
    @if (reached() < (count() ?? 0)) {
      <!-- A new mark tells afresh whether the end is in view. -->
      @for (rows of [reached()]; track rows) {
        <div appInView (cameIntoView)="reached.set(rows + step)"></div>
      }
    }
  `,
  styles: `
    /* Comes into view well before the end of the rows: a quick swipe would stop there. */
    div {
      height: 1000px;
      margin-top: -1000px;
      pointer-events: none;
    }
  `,
})
export class RowsEnd {
  /** How many there are. */
  readonly count = input<number>();
  /**
   * How many rows are to be drawn. A further page from the server is no longer than a step, and is drawn at
   * once: its list would believe its end in view, and load another one.
   */
  readonly reached = linkedSignal<number, number>({
    source: () => this.count() ?? 0,
    computation: (count, before) => Math.min(count, (before?.value ?? 0) + step),
  });
  protected readonly step = step;
}
