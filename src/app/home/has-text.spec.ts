import { hasText } from './has-text';

it('finds initials while an iPhone still holds them for Chinese, and copied texts', () => {
  expect(hasText('d\u2006h', ['东海银行', 'dhyh'])).toBe(true);
  expect(hasText(' 银行\n', ['东海银行'])).toBe(true);
  expect(hasText('d h', ['dhyh', undefined])).toBe(false);
});
