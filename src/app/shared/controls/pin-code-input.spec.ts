import { TestBed } from '@angular/core/testing';
import { PinCodeInput } from './pin-code-input';

it('finds the code in a message that was pasted whole', async () => {
  const page = TestBed.createComponent(PinCodeInput);
  const told: string[] = [];
  page.componentInstance.complete.subscribe((code) => told.push(code));
  await page.whenStable();
  const field = (page.nativeElement as HTMLElement).querySelector('input');
  if (!field) throw new Error('no field');
  field.value = '【恒信服务】验证码 765432，5分钟内有效';
  field.dispatchEvent(new Event('input'));
  expect(told).toEqual(['765432']);
  expect(field.value).toBe('765432');
});
