import {
  Component,
  type ElementRef,
  input,
  linkedSignal,
  numberAttribute,
  output,
  viewChild,
} from '@angular/core';

/** A quantity with "-" and "+", kept between its bounds. */
@Component({
  selector: 'vek-number-input',
  template: `
    <button type="button" aria-label="减少" (click)="change(value() - 1)">-</button>
    <input
      #field
      type="number"
      inputmode="numeric"
      aria-label="数量"
      [value]="value()"
      (blur)="leave()"
      (input)="type()"
    />
    <button type="button" aria-label="增加" (click)="change(value() + 1)">+</button>
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
      width: 134px;
      margin-block: var(--space-1);
      border: 1px solid var(--control-border);
      border-radius: var(--radius-control);
    }

    button,
    input {
      min-width: 0;
      height: 44px;
      padding: 0;
      border: 0;
      background: none;
      font-size: var(--text-md);
      text-align: center;
    }

    button {
      flex: none;
      width: 44px;
      color: var(--ion-color-primary);
      font-size: var(--text-xl);
    }

    input {
      flex: 1;
      appearance: textfield;
      color: var(--ion-text-color);
    }

    input::-webkit-inner-spin-button {
      display: none;
    }
  `,
})
export class NumberInput {
  readonly number = input(0, { transform: numberAttribute });
  readonly maxNumber = input(100, { transform: numberAttribute });
  readonly minNumber = input(0, { transform: numberAttribute });
  readonly complete = output<number>();

  protected readonly value = linkedSignal(() => this.number() || 0);
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  /** An emptied field waits for its next digit: with a least value of 1, typing 5 would give 15. */
  protected type(): void {
    const { value, valueAsNumber } = this.field().nativeElement;
    if (value) this.change(valueAsNumber);
  }

  protected leave(): void {
    const field = this.field().nativeElement;
    if (field.value) field.value = `${this.value()}`;
    else this.change(0);
  }

  protected change(wanted: number): void {
    const value = Math.max(this.minNumber(), Math.min(this.maxNumber(), Math.trunc(wanted)));
    this.value.set(value);
    const field = this.field().nativeElement;
    // Typed beyond a bound twice, the value stays the same, and Angular wouldn't correct the field.
    // Decimals are dropped on leaving: within them, the next digit would land before the point.
    if (Math.trunc(field.valueAsNumber) !== value) field.value = `${value}`;
    this.complete.emit(value);
  }
}
