import { amountIn, fillTemplate, summaryOf } from './entered-texts';

it.each([
  ['WT{{YYYYMMDD}}-', 'WT20240305-'],
  ['{{YYMMDD}}', '240305'],
  ['A{{YYYY}}B{{MM}}', 'A2024B{{MM}}'],
  ['{{DD}}', '05'],
  ['{{}}X', 'X'],
  ['{{yyyymmdd}}', '{{yyyymmdd}}'],
  ['{{MMYY}}', '{{MMYY}}'],
  ['ABC-001', 'ABC-001'],
])('the template %s gives %s', (template, code) => {
  expect(fillTemplate(template, new Date(2024, 2, 5))).toBe(code);
});

it.each([
  ['12.345', 12.34],
  ['1.15', 1.15],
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

it('a service request is summed up with its faults on a line of their own', () => {
  const faultType = ['卡钞', '吞卡'].map((name, id) => ({ id: `${id + 1}`, name }));
  expect(summaryOf({ faultType, serviceRequest: '请尽快' })).toBe('卡钞,吞卡\n请尽快');
  expect(summaryOf({ faultType, serviceRequest: '' })).toBe('卡钞,吞卡\n');
  expect(summaryOf({ faultType: [], serviceRequest: '请尽快' })).toBe('请尽快');
  expect(summaryOf(null)).toBe('');
});
