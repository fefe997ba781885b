import { Directive, ElementRef, inject, input } from '@angular/core';
import { plainNumber } from '../../core/texts/utils';

/** What a field makes of a text that is typed or pasted. */
const forms = {
  text: (text: string) => text,
  /** For searches: the field hears of a text only when the input method has composed it. */
  whole: (text: string) => text,
  capitals: (text: string) => text.toUpperCase(),
  /** The number of a phone or an identity card, or the code of a text message. */
  number: plainNumber,
  /** An amount or a distance, without a unit that was copied with it: "￥1，200．5 元" is 1200.5. */
  decimal: (text: string) =>
    text
      .normalize('NFKC')
      .replaceAll('。', '.')
      .replace(/[\s,]|^[^\d.]+|[^\d.]+$/g, ''),
  /** Several, joined by commas: copied ones often stand on a line each. */
  list: (text: string) =>
    text
      .split(/[,，\s]*[\r\n]\s*/)
      .filter(Boolean)
      .join(),
};

export type TextForm = keyof typeof forms;

/**
 * Corrects what is typed or pasted before the field hears of it, but not while an input method composes it:
 * `<app-text-row takes="capitals" …>`, `<ion-input takes="number" …>`
 */
@Directive({
  selector: '[takes]',
  host: { '(beforeinput)': 'insert($event)', '(compositionend)': 'composed($event)' },
})
export class Typing {
  readonly takes = input<TextForm>('text');

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    host.addEventListener('input', (event) => this.take(event as InputEvent), { capture: true });
  }

  /**
   * Corrects a pasted text before it goes in: the field itself would make blanks of its line breaks, and cut
   * a number with blanks at the greatest length.
   */
  protected insert(event: InputEvent): void {
    const typed = event.data ?? '';
    const text = this.inForm(typed);
    if (text === typed || !event.cancelable) return;
    // Goes in as if it had been typed so.
    if (document.execCommand('insertText', false, text)) event.preventDefault();
  }

  /** Corrects what was composed, or filled in by the phone. */
  private take(event: InputEvent): void {
    if (event.isComposing) {
      if (this.takes() === 'whole') event.stopPropagation();
      return;
    }
    const field = event.target as HTMLInputElement;
    const { value, selectionEnd } = field;
    const text = this.inForm(value);
    if (text === value) return;
    field.value = text;
    const cursor = this.inForm(value.slice(0, selectionEnd ?? undefined)).length;
    field.setSelectionRange(cursor, cursor);
  }

  protected composed({ target }: Event): void {
    target?.dispatchEvent(new InputEvent('input', { bubbles: true }));
  }

  private inForm(text: string): string {
    return forms[this.takes()](text);
  }
}
