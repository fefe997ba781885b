import { Component } from '@angular/core';
import { InView } from './in-view';

/**
 * Holds one of `PagedList.pages`, the parts of a long list. The browser doesn't lay out parts and rows that
 * are out of sight, so that even a thousand rows scroll smoothly on a slow phone.
 */
@Component({
  selector: 'app-row-page',
  hostDirectives: [InView],
  template: '<ng-content />',
  styles: `
    :host,
    :host ::ng-deep > * {
      display: block;
      content-visibility: auto;
      /* For web views that don't know the next line, and would show nothing. */
      contain-intrinsic-size: 0 180px;
      contain-intrinsic-height: auto 180px;
    }

    :host {
      contain-intrinsic-size: 0 3600px;
      contain-intrinsic-height: auto 3600px;
    }

    /* The page before has ended with its own margin. */
    :host(:not(:first-of-type)) ::ng-deep > ion-card:first-child {
      margin-top: 0;
    }
  `,
})
export class RowPage {}
