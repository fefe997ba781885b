import {
  afterNextRender,
  Component,
  ElementRef,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import type SignaturePad from 'signature_pad';
import { readImg } from '../../platform/pictures';

/** Where a finger draws. */
@Component({
  selector: 'app-drawing-surface',
  template: `<canvas #canvas aria-label="签名板"></canvas>`,
  styles: `
    :host {
      display: block;
      height: 240px;
    }
    canvas {
      max-width: 100%;
      border-radius: var(--radius-card);
      background: #fff;
    }
  `,
})
export class DrawingSurface {
  /** A data URL that is drawn at the start. */
  readonly image = input('');
  /** At the beginning of each stroke. */
  readonly stroke = output<void>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private pad?: SignaturePad;

  constructor() {
    afterNextRender(async () => {
      const { default: Pad } = await import('signature_pad');
      // While its modal opens, the surface has no width yet.
      new ResizeObserver(() => {
        if (this.host.clientWidth) this.fit((this.pad ??= this.create(Pad)));
      }).observe(this.host);
    });
  }

  /** The drawing as a PNG data URL; "" while there is none. */
  read(): string {
    return !this.pad || this.pad.isEmpty() ? '' : this.pad.toDataURL();
  }

  /** Empties the surface, and fits it to the screen: the phone may have been turned meanwhile. */
  clear(): void {
    this.pad?.clear();
    if (this.pad) this.fit(this.pad);
  }

  private create(Pad: typeof SignaturePad): SignaturePad {
    const pad = new Pad(this.canvas().nativeElement, { minWidth: 1, maxWidth: 1.5 });
    pad.addEventListener('beginStroke', () => this.stroke.emit());
    this.fit(pad);
    if (this.image()) void this.show(pad, this.image());
    return pad;
  }

  /** Draws an earlier signature as large as it fits: its phone may have been held otherwise. */
  private async show(pad: SignaturePad, image: string): Promise<void> {
    const { naturalWidth, naturalHeight } = await readImg(image);
    const { clientWidth, clientHeight } = this.host;
    const scale = Math.min(clientWidth / naturalWidth, clientHeight / naturalHeight);
    await pad.fromDataURL(image, { width: naturalWidth * scale, height: naturalHeight * scale });
  }

  /**
   * A new size would empty the canvas. So when the phone is turned, a drawing keeps its size or is only shown
   * smaller, and the pen is scaled to it.
   */
  private fit(pad: SignaturePad): void {
    const canvas = this.canvas().nativeElement;
    if (pad.isEmpty()) {
      const { clientWidth, clientHeight } = this.host;
      canvas.width = clientWidth * devicePixelRatio;
      canvas.height = clientHeight * devicePixelRatio;
      canvas.style.width = `${clientWidth}px`;
    }
    const scale = canvas.width / canvas.clientWidth;
    canvas.getContext('2d')?.setTransform(scale, 0, 0, scale, 0, 0);
  }
}
