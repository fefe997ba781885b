import type { AbstractControl } from '@angular/forms';
import { Needed, type Ask } from '../../core/records/needed';
import { formNeeds } from '../../shared/forms/form-waits';

const nothing = () => undefined;

/**
 * What the server proposes for a field after something else was chosen. The form isn't sent before the
 * answer is there; where the user has entered something himself by then, that stays.
 */
export class Proposal<Value> {
  private readonly answer = new Needed<() => void>(nothing, (take) => take());

  constructor(
    private readonly field: AbstractControl<unknown>,
    private readonly take: (value: Value) => void,
  ) {
    this.forget();
    formNeeds(field, () => this.answer.isThere());
  }

  find(ask: Ask<Value>): void {
    const before = this.field.value;
    const isFree = () => this.field.value === before;
    this.answer.open(async (options) => {
      if (!isFree()) return nothing;
      const value = await ask(options);
      return value === undefined ? undefined : () => isFree() && this.take(value);
    });
  }

  /** Call it for another record, or when nothing is to be proposed any more. */
  forget(): void {
    this.answer.open(async () => nothing);
  }
}
