import { TestBed } from '@angular/core/testing';
import { Facts, type Fact } from './facts';

it('keeps a row below the finger when others come before it', async () => {
  const page = TestBed.createComponent(Facts);
  const address: Fact = { label: '接单地址', tap: () => {} };
  const rowOf = () =>
    [...page.nativeElement.querySelectorAll('dt')].find(
      ({ textContent }) => textContent === address.label,
    )?.parentElement;

  page.componentRef.setInput('rows', [{ label: '委托单号' }, address]);
  await page.whenStable();
  const before = rowOf();
  page.componentRef.setInput('rows', [{ label: '委托单号' }, { label: '联系人' }, address]);
  await page.whenStable();

  expect(before).toBeTruthy();
  expect(rowOf()).toBe(before);
});

it('shows an amount of nothing', async () => {
  const page = TestBed.createComponent(Facts);
  page.componentRef.setInput('rows', [{ label: '其他费用', value: 0 }, { label: '备注' }]);
  await page.whenStable();
  const values = [...page.nativeElement.querySelectorAll('dd')];
  expect(values.map(({ textContent }) => textContent.trim())).toEqual(['0', '']);
});
