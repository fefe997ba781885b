import { Component, input, ViewEncapsulation } from '@angular/core';
import { BarcodeScanner, LensFacing, type BarcodeFormat } from '@capacitor-mlkit/barcode-scanning';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { cameraReverseOutline, closeOutline, flashlightOutline, scanOutline } from 'ionicons/icons';
import { once } from '../../core/pages/once';
import { overlayClose } from '../../core/pages/overlays';

export interface ScanOption {
  /** The kinds of code to look for, such as "QR_CODE"; any kind when left out. */
  formats?: `${BarcodeFormat}`[];
}

/** Lies over the camera's picture, which the phone shows behind the app. */
@Component({
  selector: 'vek-qr-scanner',
  imports: [IonButton, IonButtons, IonContent, IonFooter, IonHeader, IonIcon, IonToolbar],
  encapsulation: ViewEncapsulation.None,
  template: `
    <ion-header class="ion-no-border">
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button aria-label="关闭" (click)="close()">
            <ion-icon slot="icon-only" [icon]="closeOutline" />
          </ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content [scrollY]="false">
      <ion-icon class="frame" [icon]="scanOutline" />
      <div class="line"></div>
    </ion-content>
    <ion-footer class="ion-no-border">
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button aria-label="手电筒" (click)="toggleLight()">
            <ion-icon slot="icon-only" [icon]="flashlightOutline" />
          </ion-button>
        </ion-buttons>
        <ion-buttons slot="end">
          <ion-button aria-label="切换摄像头" (click)="toggleCamera()">
            <ion-icon slot="icon-only" [icon]="cameraReverseOutline" />
          </ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-footer>
  `,
  styles: `
    ion-modal.camera-open {
      --width: 100%;
      --height: 100%;
      --background: transparent;
      --backdrop-opacity: 0;
      --border-radius: 0;
    }
    vek-qr-scanner {
      ion-toolbar {
        --padding-start: 7px;
        --padding-end: 7px;
        --background: rgb(0 0 0 / 50%);
        --color: white;
      }
      ion-button {
        --color: white;
      }
      ion-content {
        --background: transparent;
      }
      .frame {
        position: absolute;
        inset: 0;
        margin: auto;
        font-size: min(90vw, 60vh);
        color: white;
        --ionicon-stroke-width: 6px;
      }
      .line {
        position: absolute;
        top: 40%;
        left: 25%;
        width: 50%;
        height: 2px;
        background: var(--ion-color-tertiary);
        animation: 2s ease-in-out infinite alternate scan-line;
      }
    }
    @keyframes scan-line {
      to {
        top: 55%;
      }
    }
  `,
})
export class QrScanner {
  readonly option = input<ScanOption>();
  readonly close = overlayClose<string>();

  protected readonly toggleLight = once(async () => {
    await (this.light ? BarcodeScanner.disableTorch() : BarcodeScanner.enableTorch());
    this.light = !this.light;
  });
  protected readonly toggleCamera = once(async () => {
    await this.stop();
    this.front = !this.front;
    await this.start();
  });

  protected readonly cameraReverseOutline = cameraReverseOutline;
  protected readonly closeOutline = closeOutline;
  protected readonly flashlightOutline = flashlightOutline;
  protected readonly scanOutline = scanOutline;

  private light = false;
  private front = false;
  private left = false;

  async ionViewWillEnter(): Promise<void> {
    await BarcodeScanner.addListener('barcodesScanned', ({ barcodes: [code] }) =>
      this.close(code.rawValue ?? code.displayValue),
    );
    const { camera } = await BarcodeScanner.requestPermissions();
    if (camera === 'granted') await this.start();
  }

  async ionViewWillLeave(): Promise<void> {
    this.left = true;
    showScreens(true);
    void BarcodeScanner.removeAllListeners();
    await this.stop();
  }

  private async start(): Promise<void> {
    if (this.left) return;
    showScreens(false);
    const lensFacing = this.front ? LensFacing.Front : LensFacing.Back;
    const formats = this.option()?.formats as BarcodeFormat[] | undefined;
    await BarcodeScanner.startScan({ formats, lensFacing });
    // The user may have left while the camera was starting.
    if (this.left) await this.stop();
  }

  private async stop(): Promise<void> {
    if (this.light) await this.toggleLight();
    await BarcodeScanner.stopScan();
  }
}

/** The screens under this page would hide the camera's picture. */
function showScreens(shown: boolean): void {
  const outlet = document.querySelector('.root-outlet');
  outlet?.classList.toggle('qr-scanner-open', !shown);
  outlet?.classList.toggle('qr-scanner-close', shown);
  document.body.style.background = shown ? '' : 'transparent';
}
