import { TestBed } from '@angular/core/testing';
import { RelativeDatePipe } from './relative-date-pipe';
import { SafeHtmlPipe } from './safe-html-pipe';
import { Utils } from './utils';

describe('Utils', () => {
  beforeEach(() => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 2, 31, 9, 7) });
  });
  afterEach(() => vi.useRealTimers());

  it.each([
    ['yyyy-MM-dd HH:mm', '2024-03-31 09:07'],
    ['dd/MM/yyyy', '2024/03/31'],
    ['hh', '09'],
    [' ', ''],
  ])('fmtDate fills "%s"', (pattern, text) => {
    expect(Utils.fmtDate(new Date(), pattern)).toBe(text);
  });

  it.each([
    ['2024-01-31', 'M', 1, '2024-03-02 00:00:00'],
    ['2024-03-05 23:59:59', 's', 1, '2024-03-06 00:00:00'],
    ['2024-03-05', 'd', -5, '2024-02-29 00:00:00'],
    ['2024-03-05', 'week', 1, 'invalid'],
  ])('addDate: %s and %s %i', (text, unit, amount, result) => {
    expect(Utils.addDate(text, unit, amount)).toBe(result);
  });

  it('names the same day of the last month, or its last one', () => {
    expect(Utils.getLastMonthToday()).toBe('2024-02-29');
  });

  it.each([
    ['2024-03-31 08:05:00.0', '08:05', '08:05'],
    ['2024-03-31T08:05:00', '08:05', '08:05'],
    ['2024-03-31', '00:00', '今天'],
    ['2024-03-30 23:59:59', '03-30 23:59', '昨天'],
    ['2024-01-02 03:04:05', '01-02 03:04', '01/02'],
    ['2023-12-31 03:04:05', '2023-12-31 03:04', '23/12/31'],
    ['abc', '', ''],
    ['', '', ''],
  ])('shortens %s', (text, dateInfo, relative) => {
    expect(Utils.formatDateinfo(text)).toBe(dateInfo);
    expect(new RelativeDatePipe().transform(text)).toBe(relative);
  });

  it('reads sizes and names of files', () => {
    const sizes = [1023, 1024, 1_572_864, '2415919104', 'abc', null];
    expect(sizes.map(Utils.formatFileSize)).toEqual([
      '1023 B',
      '1 KB',
      '1.5 MB',
      '2.25 GB',
      '',
      '',
    ]);
    expect(['Report.PDF', 'report'].map(Utils.getFileType)).toEqual(['pdf', '']);
    expect(Utils.getFileName('/a/B/Photo.JPG')).toBe('photo.jpg');
  });
});

it('SafeHtmlPipe keeps the form of a text, no script, and the app behind its links', () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const pipe = TestBed.runInInjectionContext(() => new SafeHtmlPipe());
  const markup = '第一行<br><b onclick="x()">急</b><script>x()</script><a href="/a">&lt;a b</a>';
  const element = document.createElement('p');
  element.innerHTML = pipe.transform(markup);
  const link = '<a target="_blank" href="/a">&lt;a b</a>';
  expect(element.innerHTML).toBe(`第一行<br><b>急</b>${link}`);
});
