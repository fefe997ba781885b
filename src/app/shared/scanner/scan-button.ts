import { Directive, inject, input, output } from '@angular/core';
import { once } from '../../core/pages/once';
import { BarcodeScannerService, type ScanOption } from './barcode-scanner.service';

/** Makes a button scan a code: `<ion-button kl-qr-scanner (onScanned)="…">扫码</ion-button>` */
@Directive({
  selector: '[kl-qr-scanner]',
  host: { '(click)': 'tapped($event)' },
})
export class ScanButton {
  readonly option = input<ScanOption>();
  readonly onScanned = output<string>();
  readonly onCancel = output<{ data: null; role: 'cancel' }>();

  private readonly scanner = inject(BarcodeScannerService);
  private readonly scan = once(async () => {
    const text = await this.scanner.scan(this.option());
    if (text === undefined) this.onCancel.emit({ data: null, role: 'cancel' });
    else this.onScanned.emit(text);
  });

  protected tapped(event: Event): void {
    // The row around the button has a tap of its own.
    event.stopPropagation();
    void this.scan();
  }
}
