import { TestBed } from '@angular/core/testing';
import { BarcodeScannerWeb } from '@capacitor-mlkit/barcode-scanning/dist/esm/web';
import { QrScanner } from './qr-scanner';

it('gives the camera back when the user leaves while it is still starting', async () => {
  const outlet = document.createElement('div');
  outlet.className = 'root-outlet qr-scanner-close';
  document.body.append(outlet);
  let started = () => {};
  const camera = BarcodeScannerWeb.prototype;
  vi.spyOn(camera, 'requestPermissions').mockResolvedValue({ camera: 'granted' });
  vi.spyOn(camera, 'startScan').mockReturnValue(new Promise((resolve) => (started = resolve)));
  const stop = vi.spyOn(camera, 'stopScan').mockResolvedValue();

  const page = TestBed.createComponent(QrScanner).componentInstance;
  const opening = page.ionViewWillEnter();
  await vi.waitFor(() => expect(outlet.classList).toContain('qr-scanner-open'));
  await page.ionViewWillLeave();
  stop.mockClear();
  started();
  await opening;

  expect(stop).toHaveBeenCalled();
  expect(outlet.className).toBe('root-outlet qr-scanner-close');
});
