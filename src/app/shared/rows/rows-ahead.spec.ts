import { TestBed } from '@angular/core/testing';
import { provideIonic } from '../../core/start/ionic';
import { RowsAhead } from './rows-ahead';

afterEach(() => vi.useRealTimers());

it('draws the rows ahead, and leaves none behind', async () => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ providers: [provideIonic()] });
  const drawn = () => document.querySelectorAll('app-rows-ahead .form-row').length;
  void TestBed.inject(RowsAhead).draw();
  await vi.advanceTimersByTimeAsync(500);
  expect(drawn()).toBeGreaterThan(0);
  await vi.advanceTimersByTimeAsync(2000);
  expect(drawn()).toBe(0);
});
