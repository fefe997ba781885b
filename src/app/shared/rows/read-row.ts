import { booleanAttribute, Component, input } from '@angular/core';
import { Words } from '../controls/words';

/** A value among a form's rows that can't be changed there; instead of `value`, something can stand inside. */
@Component({
  selector: 'app-read-row',
  imports: [Words],
  template: `
    <div class="form-row">
      @if (long()) {
        <div class="label-text">
          {{ label() }}
          <p>{{ value() }}</p>
        </div>
      } @else {
        <span class="label-text" [class.required]="required()" [words]="label()"></span>
        <span class="value">
          <ng-content>{{ value() }}</ng-content>
        </span>
      }
    </div>
  `,
  styles: `
    .form-row {
      background: #f7f9f8;
    }

    p {
      margin: 6px 0 4px;
      color: var(--ion-text-color);
      font-size: var(--text-md);
      line-height: 1.4;
      white-space: pre-line;
    }
  `,
})
export class ReadRow {
  readonly label = input.required<string>();
  readonly value = input<string | number | null>();
  readonly required = input(false, { transform: booleanAttribute });
  /** Puts a text of several lines below its label. */
  readonly long = input(false, { transform: booleanAttribute });
}
