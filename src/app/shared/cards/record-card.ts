import { booleanAttribute, Directive, input } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';

/** What the cards of all kinds of records have: where a screen listens to `click`, a tap opens the record. */
@Directive()
export abstract class RecordCard<Row> {
  /** Ends with a line, for a card among others. */
  readonly lines = input(false, { transform: booleanAttribute });
  protected readonly taps = new Subject<Row>();
  readonly click = outputFromObservable(this.taps);
}
