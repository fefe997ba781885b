import { kilometersIn } from './kilometers';

it.each([
  ['12.38', 12.3],
  ['.5', 0.5],
  ['-3.7', 3.7],
  ['-2.55', 2.5],
  ['7.', 7],
  ['1.2.3', 1.2],
  ['', 0],
  ['五公里', 0],
])('cuts the distance "%s" to %d', (text, kilometers) => {
  expect(kilometersIn(text)).toBe(kilometers);
});
