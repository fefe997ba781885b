import { idCardPattern } from './certify-page';

it.each([
  ['330102199003074518', true],
  ['33010219900307451x', true],
  ['330102900307451', true],
  // Neither day nor month need to exist, and no check digit is computed.
  ['330102199000004518', true],
  ['330102219003074518', false],
  ['330102199013074518', false],
  ['33010290130745', false],
  ['33010219900307451', false],
  ['3301021990030745188', false],
  ['x30102199003074518', false],
])('%s as the number of an identity card: %s', (number, passes) => {
  expect(idCardPattern.test(number)).toBe(passes);
});
