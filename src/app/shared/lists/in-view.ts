import { DestroyRef, Directive, ElementRef, inject, output, signal } from '@angular/core';

/** Knows whether the element is on the screen. */
@Directive({ selector: '[appInView]', exportAs: 'inView' })
export class InView {
  readonly isInView = signal(false);
  readonly cameIntoView = output();

  constructor() {
    const observer = new IntersectionObserver((changes) => {
      const isInView = !!changes.at(-1)?.isIntersecting;
      this.isInView.set(isInView);
      if (isInView) this.cameIntoView.emit();
    });
    observer.observe(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
