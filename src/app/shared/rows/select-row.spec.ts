import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { provideIonic } from '../../core/start/ionic';
import type { Option } from './option';
import { SelectRow } from './select-row';

const depots = (...names: string[]): Option<string>[] =>
  names.map((label) => ({ value: label[0], label }));

it('shows what counts, whatever becomes of its choices', async () => {
  TestBed.configureTestingModule({ providers: [provideIonic()] });
  const row = TestBed.createComponent(SelectRow<string>);
  const control = new FormControl<string | null>('甲');
  const shown = async (options: Option<string>[]) => {
    row.componentRef.setInput('options', options);
    await row.whenStable();
    return (row.nativeElement as HTMLElement).querySelector('.value')?.textContent?.trim();
  };
  row.componentRef.setInput('label', '库房');
  row.componentRef.setInput('control', control);

  // On their way
  expect(await shown([])).toBe('');
  expect(await shown(depots('甲仓', '乙仓'))).toBe('甲仓');
  // The depots of another engineer, and of one who has none
  expect(await shown(depots('乙仓', '丙仓'))).toBe('甲仓');
  expect(await shown([])).toBe('甲仓');
  control.setValue('丙');
  expect(await shown(depots('乙仓', '丙仓'))).toBe('丙仓');
  // Stored once, and never offered here
  control.setValue('丁');
  expect(await shown(depots('乙仓', '丙仓'))).toBe('丁');
  control.setValue('');
  expect(await shown(depots('乙仓', '丙仓'))).toBe('请选择');
});

it('says what is wrong without the name of the field, also where the message calls it by a longer one', async () => {
  TestBed.configureTestingModule({ providers: [provideIonic()] });
  const row = TestBed.createComponent(SelectRow<string>);
  const control = new FormControl('', () => ({ explain: '收货人联系电话:为必填项' }));
  control.markAsTouched();
  for (const [name, value] of Object.entries({
    label: '联系电话',
    control,
    options: depots('甲'),
  })) {
    row.componentRef.setInput(name, value);
  }
  await row.whenStable();
  expect((row.nativeElement as HTMLElement).textContent).toMatch(/联系电话\s*为必填项/);
});
