import { inject, Service } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { Overlays } from '../../core/pages/overlays';
import type { ScanOption } from './qr-scanner';

export type { ScanOption };

/** Reads a code with the phone's camera; a browser asks for its text. */
@Service()
export class BarcodeScannerService {
  private readonly overlays = inject(Overlays);
  private readonly alerts = inject(AlertController);

  /** Gives the code's text, or undefined when the user has cancelled. */
  async scan(option?: ScanOption): Promise<string | undefined> {
    if (!Capacitor.isNativePlatform()) return this.askForText();
    const { QrScanner } = await import('./qr-scanner');
    return this.overlays.openModal(QrScanner, { option }, { cssClass: 'camera-open' });
  }

  private async askForText(): Promise<string | undefined> {
    const dialog = await this.alerts.create({
      header: '扫码',
      inputs: [{ name: 'text', placeholder: '请输入条码内容' }],
      buttons: [
        { text: '取消', role: 'cancel' },
        { text: '确定', role: 'submit' },
      ],
    });
    const answer = dialog.onWillDismiss<{ values: { text: string } }>();
    await dialog.present();
    const { data, role } = await answer;
    return (role === 'submit' && data?.values.text) || undefined;
  }
}
