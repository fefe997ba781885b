import { Component, computed, input, model, ViewEncapsulation } from '@angular/core';

/** Pictures side by side, to be swiped: `<app-slides [count]="2"><img …><img …></app-slides>` */
@Component({
  selector: 'app-slides',
  encapsulation: ViewEncapsulation.None,
  template: `
    <!-- A mouse can't swipe, so a click leads on. -->
    <div #slider (click)="next(slider)" (scroll)="follow(slider)"><ng-content /></div>
    <nav>
      @for (dot of dots(); track dot) {
        <i [class.on]="dot === current()"></i>
      }
    </nav>
  `,
  styles: `
    app-slides {
      display: block;
      position: relative;
    }
    app-slides > div {
      display: flex;
      height: 100%;
      overflow-x: auto;
      scroll-snap-type: x mandatory;
      scrollbar-width: none;
    }
    app-slides > div > * {
      position: relative;
      flex: none;
      width: 100%;
      scroll-snap-align: start;
      scroll-snap-stop: always;
    }
    app-slides > nav {
      position: absolute;
      bottom: var(--dots-bottom, 8px);
      display: flex;
      justify-content: center;
      gap: 6px;
      width: 100%;
      pointer-events: none;
    }
    app-slides i {
      width: 6px;
      height: 6px;
      border-radius: 3px;
      background: var(--ion-color-primary);
      opacity: 0.3;
      transition: width 0.2s;
    }
    app-slides .on {
      width: 16px;
      opacity: 1;
    }
  `,
})
export class Slides {
  readonly count = input.required<number>();
  protected readonly dots = computed(() => Array.from({ length: this.count() }, (_, dot) => dot));
  /** The one in view, from 0. */
  readonly current = model(0);

  protected next(slider: HTMLElement): void {
    slider.scrollBy({ left: slider.clientWidth, behavior: 'smooth' });
  }

  protected follow({ scrollLeft, clientWidth }: HTMLElement): void {
    this.current.set(Math.round(scrollLeft / clientWidth));
  }
}
