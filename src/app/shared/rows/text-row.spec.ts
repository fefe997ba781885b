import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { provideIonic } from '../../core/ionic';
import { TextRow } from './text-row';

it('takes a phone number as the contacts of a phone hand it over', async () => {
  TestBed.configureTestingModule({ providers: [provideIonic()] });
  const page = TestBed.createComponent(TextRow);
  const control = new FormControl('');
  const inputs = { label: '联系电话', keyboard: 'tel', control };
  for (const [name, value] of Object.entries(inputs)) page.componentRef.setInput(name, value);
  await page.whenStable();
  const field = (page.nativeElement as HTMLElement).querySelector('ion-input');
  if (!field) throw new Error('no field');
  field.value = '\u202d138 0013\u20068000\u202c';
  field.dispatchEvent(new CustomEvent('ionInput', { bubbles: true }));
  expect(control.value).toBe('13800138000');
});
