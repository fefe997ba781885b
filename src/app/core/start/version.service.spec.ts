import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { environment } from '../../../environments/environment';
import { BrowserHotUpdate } from '../../platform/hot-update/browser-hot-update';
import { NativeService } from '../../platform/native.service';
import { MessageService } from '../pages/message.service';
import { FormDraft } from '../sending/form-draft';
import { TokenService } from '../server/token.service';
import { phoneStore } from '../testing';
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

const present = environment.h5_version;
const hash = 'a5c1'.repeat(16);
const changed = 'b6d2'.repeat(16);

it.each([
  ['installs new screens, and keeps forms', 'ours', `android 20990101 ${hash}`, '20990101', true],
  ['leaves those without a signature alone', 'nobody', '', present, false],
  ['leaves those of others alone', 'other', `android ${present} ${hash}`, present, false],
  ['leaves changed ones alone', 'ours', `android ${present} ${changed}`, present, false],
  ['leaves those for other phones alone', 'ours', `ios ${present} ${hash}`, present, false],
  ['leaves old ones alone', 'ours', `android 20082501 ${hash}`, '20082501', false],
  ['leaves renumbered ones alone', 'ours', `android 20082501 ${hash}`, present, false],
])('a hot update %s', async (_, signer, signed, version, taken) => {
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
  const { privateKey } = signer === 'ours' ? release : other;
  const text = new TextEncoder().encode(signed);
  const signature = signed && base64(await crypto.subtle.sign(algorithm, privateKey, text));

  const settings = { code_push_android_key: 'key', code_push_public_key: base64(publicKey) };
  Object.assign(environment, settings);
  const phone = BrowserHotUpdate.prototype;
  vi.spyOn(phone, 'check').mockResolvedValue({ update: { description: '', mandatory: true } });
  vi.spyOn(phone, 'download').mockResolvedValue({ hash, version, signature });
  const install = vi.spyOn(phone, 'install');
  const stored = phoneStore();
  const keptAtRestart: unknown[] = [];
  vi.spyOn(phone, 'restart').mockImplementation(async () => {
    keptAtRestart.push(stored.get('draft 1001 finish 7'));
  });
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
  TestBed.inject(TokenService).set({ userId: '1001' });
  const form = TestBed.runInInjectionContext(() => new FormDraft(() => 'half a report'));
  await form.open('finish 7');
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

  expect(install.mock.calls).toEqual(taken ? [[{ hash }]] : []);
  expect(keptAtRestart).toEqual(taken ? [expect.objectContaining({ value: 'half a report' })] : []);
  expect(toast.mock.calls).toEqual(taken ? [] : [['更新过程中出错']]);
});

function base64(bytes: ArrayBuffer): string {
  return btoa(String.fromCharCode(...new Uint8Array(bytes)));
}
