import {
  afterNextRender,
  Component,
  DestroyRef,
  inject,
  input,
  linkedSignal,
  viewChild,
  type ElementRef,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { closeOutline } from 'ionicons/icons';
import { Swiper } from 'swiper';
import { Zoom } from 'swiper/modules';
import { overlayClose } from '../../core/pages/overlays';
import type { ShownFile } from './photo-viewer';

/** How far down a finger goes to close the viewer. */
const closingSwipe = 100;

/** Files as full-screen slides; a picture grows under two fingers or a double tap. */
@Component({
  selector: 'vek-image-viewer',
  imports: [IonButton, IonIcon],
  template: `
    <div class="slides" #slides>
      <div class="swiper-wrapper">
        @for (file of files(); track $index) {
          <div class="swiper-slide">
            @if (file.type?.startsWith('video/')) {
              <video
                controls
                playsinline
                [autoplay]="$index === currentIndex()"
                [src]="file.url"
              ></video>
            } @else {
              <div class="swiper-zoom-container"><img alt="" [src]="file.url" /></div>
            }
          </div>
        }
      </div>
    </div>
    <ion-button class="close" fill="clear" color="light" aria-label="关闭" (click)="close()">
      <ion-icon slot="icon-only" [icon]="closeOutline" />
    </ion-button>
    @if (files().length > 1) {
      <div class="dots">
        @for (file of files(); track $index) {
          <span [class.on]="$index === shown()"></span>
        }
      </div>
    }
  `,
  styles: `
    :host {
      background: #000;
    }
    .slides,
    .swiper-wrapper,
    .swiper-slide {
      width: 100%;
      height: 100%;
    }
    .slides {
      overflow: hidden;
      touch-action: none;
    }
    .swiper-wrapper {
      display: flex;
      transition-property: transform;
    }
    .swiper-slide {
      flex: none;
      overflow: hidden;
    }
    .swiper-zoom-container {
      display: flex;
      align-items: center;
      justify-content: center;
      height: 100%;
    }
    img {
      max-width: 100%;
      max-height: 100%;
      /* A signature is black on nothing. */
      background: #fff;
    }
    video {
      width: 100%;
      /* Its controls end above the dots. */
      height: calc(100% - 56px);
    }
    .close {
      position: absolute;
      z-index: 1;
      top: calc(var(--space-1) + var(--ion-safe-area-top, 0px));
      inset-inline-end: var(--space-1);
      width: 44px;
      min-height: 44px;
      margin: 0;
      border-radius: 50%;
      /* Also seen on a white page. */
      background: rgb(0 0 0 / 40%);
    }
    .dots {
      position: absolute;
      z-index: 1;
      bottom: calc(var(--space-4) + var(--ion-safe-area-bottom, 0px));
      width: 100%;
      display: flex;
      justify-content: center;
      gap: var(--space-2);
      pointer-events: none;
    }
    .dots span {
      width: 8px;
      height: 8px;
      border-radius: 50%;
      background: #fff;
      box-shadow: 0 0 0 1px rgb(0 0 0 / 40%);
      opacity: 0.4;
    }
    .dots .on {
      opacity: 1;
    }
  `,
})
export class ImageViewer {
  readonly files = input.required<readonly ShownFile[]>();
  /** The file that is shown first. */
  readonly currentIndex = input(0);
  readonly close = overlayClose<void>();

  protected readonly closeOutline = closeOutline;
  protected readonly shown = linkedSignal(this.currentIndex);
  private readonly slides = viewChild.required<ElementRef<HTMLElement>>('slides');

  constructor() {
    const destroyed = inject(DestroyRef);
    afterNextRender(() => {
      const swiper = new Swiper(this.slides().nativeElement, {
        modules: [Zoom],
        zoom: true,
        initialSlide: this.currentIndex(),
        on: {
          slideChange: ({ activeIndex }) => this.shown.set(activeIndex),
          touchEnd: ({ touches, zoom }, event) => {
            const down = (event as PointerEvent).pageY - touches.startY;
            if (zoom.scale === 1 && down > closingSwipe) this.close();
          },
        },
      });
      destroyed.onDestroy(() => swiper.destroy());
    });
  }
}
