import { Component } from '@angular/core';
import { Slides } from '../../shared/controls/slides';

/** The pictures on top of the home page. */
@Component({
  selector: 'app-banner',
  imports: [Slides],
  template: `
    <app-slides [count]="slideList.length">
      @for (slide of slideList; track $index) {
        <img alt="" [src]="slide" />
      }
    </app-slides>
  `,
  styles: `
    img {
      aspect-ratio: 366 / 96;
    }
  `,
})
export class Banner {
  protected readonly slideList = Array<string>(3).fill('assets/icon/main/slide/banner.svg');
}
