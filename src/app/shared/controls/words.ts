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
      const words = [...segmenter.segment(this.words())].map(({ segment }) => segment);
      const parts = words.flatMap((word, index) =>
        // Not between a bracket and what it holds.
        /[(（]$/.test(words[index - 1] ?? '') || /^[)）]/.test(word)
          ? word
          : [document.createElement('wbr'), word],
      );
      host.replaceChildren(...parts);
    });
  }
}
