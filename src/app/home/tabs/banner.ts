import { Component, signal } from '@angular/core';

/** The pictures on top of the home page. */
@Component({
  selector: 'app-banner',
  template: `
    <div #slider class="slider" (scroll)="follow(slider)">
      @for (slide of slideList; track $index) {
        <img alt="" [src]="slide" />
      }
    </div>
    <div class="dots">
      @for (slide of slideList; track $index) {
        <i [class.on]="$index === current()"></i>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      position: relative;
    }
    .slider {
      display: flex;
      overflow-x: auto;
      scroll-snap-type: x mandatory;
      scrollbar-width: none;
    }
    img {
      flex: none;
      width: 100%;
      aspect-ratio: 366 / 96;
      scroll-snap-align: start;
      scroll-snap-stop: always;
    }
    .dots {
      position: absolute;
      bottom: 8px;
      display: flex;
      justify-content: center;
      gap: 6px;
      width: 100%;
    }
    i {
      width: 6px;
      height: 6px;
      border-radius: 3px;
      background: var(--ion-color-primary);
      opacity: 0.3;
      transition: width 0.2s;
    }
    .on {
      width: 16px;
      opacity: 1;
    }
  `,
})
export class Banner {
  protected readonly slideList = Array<string>(3).fill('assets/icon/main/slide/banner.svg');
  protected readonly current = signal(0);

  protected follow({ scrollLeft, clientWidth }: HTMLElement): void {
    this.current.set(Math.round(scrollLeft / clientWidth));
  }
}
