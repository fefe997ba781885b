import { Component, input, linkedSignal, signal, viewChild, type ElementRef } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { refreshOutline } from 'ionicons/icons';
import { overlayClose } from '../../core/pages/overlays';
import { dataURLtoBlob } from '../../platform/pictures';

export interface CutImage {
  /** The same JPEG in three forms. */
  dataUrl: string;
  blob: Blob;
  file: File;
}

/** Width and height of the cut. */
const size = 256;

/** Cuts a square out of a picture, which the user moves behind the frame and turns. */
@Component({
  selector: 'app-image-cut',
  imports: [IonButton, IonButtons, IonFooter, IonIcon, IonToolbar],
  template: `
    <div class="frame" #frame>
      <img
        #image
        alt=""
        crossorigin="anonymous"
        [class.wide]="wide()"
        [src]="picture()"
        (load)="wide.set(image.naturalWidth > image.naturalHeight)"
      />
    </div>
    <ion-button fill="clear" color="light" aria-label="旋转" (click)="turn()">
      <ion-icon slot="icon-only" [icon]="refreshOutline" />
    </ion-button>
    <ion-footer>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-button (click)="close()">取消</ion-button></ion-buttons>
        <ion-buttons slot="end"><ion-button (click)="cut()">完成</ion-button></ion-buttons>
      </ion-toolbar>
    </ion-footer>
  `,
  styles: `
    :host {
      align-items: flex-start;
      background: #000;
    }
    .frame {
      width: min(100vw, 100vh - 120px);
      aspect-ratio: 1;
      margin: auto;
      overflow: auto;
    }
    img {
      display: block;
      width: 100%;
    }
    img.wide {
      width: auto;
      max-width: none;
      height: 100%;
    }
    ion-toolbar {
      --padding-start: 7px;
      --padding-end: 7px;
      --background: #000;
      --color: #fff;
    }
    ion-footer ion-button {
      --color: #fff;
    }
  `,
})
export class ImageCut {
  /** A data URL or an address. */
  readonly imgBase64 = input.required<string>();
  readonly fileName = input('image.jpg');
  readonly close = overlayClose<CutImage>();

  protected readonly picture = linkedSignal(this.imgBase64);
  protected readonly wide = signal(false);
  protected readonly refreshOutline = refreshOutline;
  private readonly frame = viewChild.required<ElementRef<HTMLElement>>('frame');
  private readonly image = viewChild.required<ElementRef<HTMLImageElement>>('image');

  /** A quarter to the left. */
  protected turn(): void {
    const image = this.image().nativeElement;
    if (!image.naturalWidth) return;
    const { canvas, drawing } = surface(image.naturalHeight, image.naturalWidth);
    drawing.translate(0, canvas.height);
    drawing.rotate(-Math.PI / 2);
    drawing.drawImage(image, 0, 0);
    this.picture.set(canvas.toDataURL('image/jpeg', 1));
  }

  protected async cut(): Promise<void> {
    const { scrollLeft, scrollTop, clientWidth } = this.frame().nativeElement;
    const image = this.image().nativeElement;
    // Not loaded yet.
    if (!image.naturalWidth) return;
    const scale = image.naturalWidth / image.clientWidth;
    const [left, top, side] = [scrollLeft, scrollTop, clientWidth].map((value) => value * scale);
    const { canvas, drawing } = surface(size, size);
    drawing.drawImage(image, left, top, side, side, 0, 0, size, size);
    const dataUrl = canvas.toDataURL('image/jpeg');
    const blob = await dataURLtoBlob(dataUrl);
    this.close({ dataUrl, blob, file: new File([blob], this.fileName(), { type: blob.type }) });
  }
}

/** White, which shows where the picture is transparent. */
function surface(width: number, height: number) {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const drawing = canvas.getContext('2d');
  if (!drawing) throw new Error('the browser cannot draw');
  drawing.fillStyle = '#ffffff';
  drawing.fillRect(0, 0, width, height);
  return { canvas, drawing };
}
