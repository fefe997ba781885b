import { Directive, type OnDestroy, output, signal } from '@angular/core';

/** Tells when the element is pressed for half a second, and then goes on telling until it is let go. */
@Directive({
  selector: '[long-press]',
  host: {
    '[class.press]': 'press()',
    '[class.longpress]': 'longPress()',
    // The phone would begin to select the text and take the press away.
    '[style.user-select]': '"none"',
    '[style.-webkit-touch-callout]': '"none"',
    '(pointerdown)': 'begin($event)',
    '(pointerup)': 'end()',
    '(pointerleave)': 'end()',
  },
})
export class LongPress implements OnDestroy {
  readonly onLongPress = output<Event>();
  readonly onLongPressing = output<Event>();

  readonly press = signal(false);
  readonly longPress = signal(false);
  private wait?: ReturnType<typeof setTimeout>;
  private repeat?: ReturnType<typeof setInterval>;

  protected begin(event: Event): void {
    this.end();
    this.press.set(true);
    this.wait = setTimeout(() => {
      this.longPress.set(true);
      this.onLongPress.emit(event);
      this.repeat = setInterval(() => this.onLongPressing.emit(event), 50);
    }, 500);
  }

  protected end(): void {
    clearTimeout(this.wait);
    clearInterval(this.repeat);
    this.press.set(false);
    this.longPress.set(false);
  }

  ngOnDestroy(): void {
    this.end();
  }
}
