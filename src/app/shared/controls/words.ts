import { Directive, effect, ElementRef, inject, input } from '@angular/core';

const segmenter = new Intl.Segmenter('zh', { granularity: 'word' });

const isSingle = (word = '') => /^\p{Script=Han}$/u.test(word);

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
        // Not behind an opening bracket. Single characters in a row make a word (报修), a lone one ends that before it (工程师).
        /[(（]$/.test(words[index - 1] ?? '') ||
        (/^[^(（]$/.test(word) && (isSingle(words[index - 1]) || !isSingle(words[index + 1])))
          ? word
          : [document.createElement('wbr'), word],
      );
      host.replaceChildren(...parts);
    });
  }
}
