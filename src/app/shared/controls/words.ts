import { Directive, effect, ElementRef, inject, input } from '@angular/core';

const segmenter = new Intl.Segmenter('zh', { granularity: 'word' });

/** A short text that breaks between its words while they fit: `<span [words]="label"></span>` */
@Directive({
  selector: '[words]',
  host: {
    style:
      'display: inline-block; overflow-wrap: anywhere; text-wrap: balance; word-break: keep-all',
  },
})
export class Words {
  readonly words = input.required<string>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect(() => {
      const text = this.words();
      // The browser's dictionary only knows the other word for an order.
      const words = [...segmenter.segment(text.replaceAll('工单', '订单'))].map(
        ({ segment, index }) => text.slice(index, index + segment.length),
      );
      const parts = words.flatMap((word, index) =>
        // Not behind an opening bracket, nor before a single character, which mostly ends a longer word.
        /[(（]$/.test(words[index - 1] ?? '') || /^[^(（]$/.test(word)
          ? word
          : [document.createElement('wbr'), word],
      );
      host.replaceChildren(...parts);
    });
  }
}
