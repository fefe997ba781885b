import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { environment } from '../../environments/environment';
import { BrowserHotUpdate } from '../platform/hot-update/browser-hot-update';
import { NativeService } from '../platform/native.service';
import { MessageService } from './message.service';
import { compareVersion, VersionService } from './version.service';

it.each([
  ['1.2.0', '1.2', 0],
  ['1.10.0', '1.9.3', 1],
  ['1.2.1', '1.2', 1],
  ['1.2', '1.2.1', -1],
  ['', '1.2', -1],
  ['beta', '1.2', NaN],
])('version "%s" against "%s" gives %d', (one, other, sign) => {
  expect(Math.sign(compareVersion(one, other))).toBe(sign);
});

it.each([
  ['installs screens with our signature', true],
  ['leaves screens with another signature alone', false],
])('a hot update %s', async (_, ours) => {
  const algorithm = { name: 'RSASSA-PKCS1-v1_5', hash: 'SHA-256' };
  const [release, other] = await Promise.all(
    [1, 2].map(() =>
      crypto.subtle.generateKey(
        { ...algorithm, modulusLength: 2048, publicExponent: new Uint8Array([1, 0, 1]) },
        true,
        ['sign', 'verify'],
      ),
    ),
  );
  const publicKey = await crypto.subtle.exportKey('spki', release.publicKey);
  const hash = 'a5c1'.repeat(16);
  const signer = (ours ? release : other).privateKey;
  const signature = await crypto.subtle.sign(algorithm, signer, new TextEncoder().encode(hash));

  const settings = { code_push_android_key: 'key', code_push_public_key: base64(publicKey) };
  Object.assign(environment, settings);
  const phone = BrowserHotUpdate.prototype;
  vi.spyOn(phone, 'check').mockResolvedValue({ update: { description: '', mandatory: true } });
  vi.spyOn(phone, 'download').mockResolvedValue({ hash, signature: base64(signature) });
  const install = vi.spyOn(phone, 'install');
  const restart = vi.spyOn(phone, 'restart').mockResolvedValue();
  vi.spyOn(console, 'error').mockReturnValue();

  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideIonicAngular(),
      provideRouter([]),
    ],
  });
  vi.spyOn(TestBed.inject(NativeService), 'isMobile').mockReturnValue(true);
  const toast = vi.spyOn(TestBed.inject(MessageService), 'presentToast');
  const check = TestBed.inject(VersionService).checkVersion();
  TestBed.inject(HttpTestingController)
    .expectOne('/api/app/version/check4update')
    .flush({ code: 0, data: { version: environment.core_version } });
  const button = await vi.waitUntil(() =>
    document.querySelector<HTMLElement>('ion-alert:not(.overlay-hidden) button'),
  );
  button.click();
  await check;

  expect(install.mock.calls).toEqual(ours ? [[{ hash }]] : []);
  expect(restart).toHaveBeenCalledTimes(ours ? 1 : 0);
  expect(toast.mock.calls).toEqual(ours ? [] : [['更新过程中出错']]);
});

function base64(bytes: ArrayBuffer): string {
  return btoa(String.fromCharCode(...new Uint8Array(bytes)));
}
