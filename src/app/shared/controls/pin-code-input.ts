import { Component, type ElementRef, output, signal, viewChild } from '@angular/core';
import { Typing } from '../forms/typing';

/** Six boxes for the code of a text message; they show what is typed into a field out of sight. */
@Component({
  selector: 'vek-pin-code-input',
  imports: [Typing],
  template: `
    <label>
      <input
        #field
        takes="whole"
        type="tel"
        autocomplete="one-time-code"
        aria-label="验证码"
        (blur)="focused.set(false)"
        (focus)="focused.set(true)"
        (input)="type()"
      />
      @for (box of boxes; track box) {
        <span [class.next]="focused() && box === code().length">{{ code()[box] }}</span>
      }
    </label>
  `,
  styles: `
    :host {
      display: block;
      overflow: hidden;
    }

    label {
      position: relative;
      display: grid;
      grid-template-columns: repeat(6, 1fr);
      gap: var(--space-3);
    }

    input {
      position: absolute;
      left: -1000px;
      opacity: 0;
    }

    span {
      height: 48px;
      border-bottom: 1px solid var(--control-border);
      font-size: var(--text-xl);
      line-height: 48px;
      text-align: center;
    }

    .next::after {
      content: '';
      display: inline-block;
      width: 2px;
      height: 24px;
      background: var(--ion-color-primary);
      vertical-align: middle;
      animation: blink 1s linear infinite;
    }

    @keyframes blink {
      0%,
      25%,
      100% {
        opacity: 0;
      }
      50%,
      75% {
        opacity: 1;
      }
    }
  `,
})
export class PinCodeInput {
  readonly complete = output<string>();

  protected readonly codeLength = 6;
  protected readonly boxes = Array.from({ length: this.codeLength }, (_, index) => index);
  protected readonly code = signal('');
  protected readonly focused = signal(false);
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  /** Brings up the keypad. */
  setFocus(): void {
    this.field().nativeElement.focus();
  }

  protected type(): void {
    const field = this.field().nativeElement;
    // The whole message may have been pasted.
    const code = field.value.replace(/\D/g, '').slice(0, this.codeLength);
    field.value = code;
    // When the new character was dropped, the code is the same, and must not be sent twice.
    if (code === this.code()) return;
    this.code.set(code);
    if (code.length === this.codeLength) this.complete.emit(code);
  }
}
