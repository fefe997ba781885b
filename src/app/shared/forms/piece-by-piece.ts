import { afterNextRender, effect, ElementRef, inject, Injector, signal } from '@angular/core';

/**
 * A long form opens at once when only its first screen is drawn: the pieces below follow one by one,
 * as soon as the page stands still. In the template: `@if (pieces.drawn() > 1) { … }`
 */
export class PieceByPiece {
  private readonly injector = inject(Injector);
  private readonly isEntered = signal(false);
  readonly drawn = signal(1);

  /** `isReady`: whether there is something to draw. Call it in the page's constructor. */
  constructor(
    private readonly all: number,
    isReady: () => boolean,
  ) {
    const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    page.addEventListener('ionViewDidEnter', () => this.isEntered.set(true));
    effect(() => {
      const next = this.drawn() + 1;
      const draws = isReady() && this.isEntered() && next <= this.all;
      if (draws) setTimeout(() => this.drawn.update((drawn) => Math.max(drawn, next)));
    });
  }

  /** Draws the rest at once, for a user who is faster. */
  drawAll(): Promise<void> {
    this.drawn.set(this.all);
    return new Promise((drawn) => afterNextRender(() => drawn(), { injector: this.injector }));
  }
}
