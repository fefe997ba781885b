import { TestBed } from '@angular/core/testing';
import { provideIonic } from '../../core/start/ionic';
import { ColumnPicker } from './column-picker';

it('shows the present model among those of its brand, also when they lack it by now', async () => {
  TestBed.configureTestingModule({ providers: [provideIonic()] });
  const picker = TestBed.createComponent(ColumnPicker);
  const page = picker.nativeElement as HTMLElement;
  const rows = () => [...page.querySelectorAll('ion-item')].map((row) => row.textContent?.trim());
  const headings = [
    { id: '1', name: '恒信', items: [{ id: '11', name: 'HX-1' }] },
    { id: '2', name: '科沃', items: [{ id: '21', name: 'KV-1' }] },
  ];
  picker.componentRef.setInput('headings', headings);
  picker.componentRef.setInput('selected', { headingId: '1', item: { id: '12', name: 'HX-2' } });
  await picker.whenStable();
  expect(rows()).toEqual(['HX-2', 'HX-1']);
  page.querySelectorAll<HTMLElement>('nav button')[1].click();
  await picker.whenStable();
  expect(rows()).toEqual(['KV-1']);
});
