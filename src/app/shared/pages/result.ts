import { Component, input } from '@angular/core';

export interface ResultInfo {
  title: string;
  note: string;
  /** Name of the drawing, and its size. */
  image: string;
  width: number;
  height: number;
}

/** The drawings, each at its own size. */
export const drawings = {
  sheet: { image: 'add-work-success', width: 113, height: 170 },
  order: { image: 'work-success', width: 139, height: 130 },
  machine: { image: 'work-finish', width: 75, height: 150 },
  tick: { image: 'work-complete', width: 50, height: 50 },
};

/** The middle of a page that says what was done: a drawing and a line of text. */
@Component({
  selector: 'app-result',
  template: `
    <img
      alt=""
      [src]="'assets/icon/wendro/work/' + info().image + '.svg'"
      [width]="info().width"
      [height]="info().height"
    />
    <p>{{ info().note }}</p>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-6);
      align-items: center;
      justify-content: center;
      min-height: 100%;
      padding: var(--space-6) var(--space-6) 120px;
    }

    img {
      object-fit: contain;
      object-position: bottom;
    }

    p {
      margin: 0;
      font-size: var(--text-lg);
      text-align: center;
      white-space: pre-line;
    }
  `,
})
export class Result {
  readonly info = input.required<ResultInfo>();
}
