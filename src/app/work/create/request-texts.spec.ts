import { fillTemplate, requestSummary } from './request-texts';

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

it('a service request is summed up with its faults on a line of their own', () => {
  const faultType = ['卡钞', '吞卡'].map((name, id) => ({ id: `${id + 1}`, name }));
  expect(requestSummary({ faultType, serviceRequest: '请尽快' })).toBe('卡钞,吞卡\n请尽快');
  expect(requestSummary({ faultType, serviceRequest: '' })).toBe('卡钞,吞卡\n');
  expect(requestSummary({ faultType: [], serviceRequest: '请尽快' })).toBe('请尽快');
  expect(requestSummary(null)).toBe('');
});
