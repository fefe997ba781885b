import { TestBed } from '@angular/core/testing';
import { NativeService } from './native.service';

it.each([
  ['0571-86007029', '0571-86007029'],
  ['+86 139 5710 7029', '+86 139 5710 7029'],
  ['86007029 转 12', '86007029 '],
  ['13957107029,13957107030', '13957107029'],
  ['*#06#', undefined],
  ['**21*13900000000#', undefined],
  ['', undefined],
  ['无', undefined],
])('dials of "%s" the number %s', (text, number) => {
  const log = vi.spyOn(console, 'log').mockReturnValue();
  TestBed.inject(NativeService).callPhone(text);
  expect(log.mock.calls).toEqual(number === undefined ? [] : [['拨打电话:', number]]);
  log.mockRestore();
});
