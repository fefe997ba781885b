import { amountIn } from './entered-texts';

it.each([
  ['12.345', 12.34],
  ['1.15', 1.15],
  ['524288.07', 524288.07],
  ['0.99999999999', 0.99],
  ['-8.5', 8.5],
  ['.5', 0.5],
  ['1e3', 1000],
  ['0.0000001', 0],
  ['一百', 0],
  ['', 0],
  [null, 0],
])('the fee %s is %s', (text, amount) => {
  expect(amountIn(text)).toBe(amount);
});
