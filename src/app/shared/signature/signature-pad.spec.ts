import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { SignaturePad } from './signature-pad';

it.each([
  ['confirmed before it is drawn stays', ['确定'], ['1', 'data:,']],
  ['taken out leaves the order unsigned', ['重签', '确定'], ['', '']],
])('an earlier signature that is %s', async (_, taps, expected) => {
  TestBed.configureTestingModule({ providers: [provideIonicAngular(), provideRouter([])] });
  const fixture = TestBed.createComponent(SignaturePad);
  fixture.componentRef.setInput('signatureBase64Img', 'data:,');
  fixture.componentRef.setInput('signatureStatus', '1');
  const close = vi.fn();
  Object.assign(fixture.componentInstance, { close });
  await fixture.whenStable();
  const buttons = [...fixture.nativeElement.querySelectorAll('ion-button')] as HTMLElement[];
  for (const tap of taps) buttons.find(({ textContent }) => textContent?.trim() === tap)?.click();
  const { signatureStatus, signatureBase64Img } = close.mock.calls[0][0];
  expect([signatureStatus, signatureBase64Img]).toEqual(expected);
});
