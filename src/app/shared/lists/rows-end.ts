import { Component, input, signal } from '@angular/core';
import { InView } from './in-view';

const step = 50;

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
    /* Comes into view a little before the end of the rows. */
    div {
      height: 400px;
      margin-top: -400px;
      pointer-events: none;
    }
  `,
})
export class RowsEnd {
  /** How many there are. */
  readonly count = input.required<number | undefined>();
  /** How many rows are to be drawn. */
  readonly reached = signal(step);
  protected readonly step = step;
}
