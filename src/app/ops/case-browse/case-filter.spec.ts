import { filterFailure, getCaseFilterParams, newCaseFilter } from './case-filter';

it.each([
  ['2024-01-15', '2024-01-14', 'YC1', '建立结束日期不能早于'],
  ['2024-01-15', '2024-01-15', '', undefined],
  ['', '2024-01-15', '', '建立起始日期不能为空'],
  ['2024-01-15', '', '', '建立结束日期不能为空'],
  ['', '', 'YC1', undefined],
  ['2024-01-15', '2024-04-14', '', undefined],
  ['2024-01-15', '2024-04-15', 'YC1', '超过三个月'],
  // A day that the month lacks runs over into the next one.
  ['2024-01-31', '2024-04-30', '', undefined],
  ['2024-11-30', '2025-03-01', '', undefined],
  ['2024-11-30', '2025-03-02', '', '超过三个月'],
])('from "%s" to "%s" with the number "%s": %s', (start, end, workCode, told) => {
  const filter = newCaseFilter();
  filter.patchValue({ createDateStart: start, createDateEnd: end, workCode });
  const failure = filterFailure(filter.getRawValue());
  if (told) expect(failure).toContain(told);
  else expect(failure).toBeUndefined();
});

it('asks for what was chosen, and takes back what no longer is', () => {
  const filter = newCaseFilter();
  filter.patchValue({ serviceBranch: '33', serviceBranchName: '杭州', engineerName: '李' });
  const query = getCaseFilterParams(filter.getRawValue());
  expect(query).toMatchObject({ serviceBranch: '33', engineer: '李', customId: undefined });
  expect({ customId: 'AAA', workCode: 'YC1', ...query }).toMatchObject({
    customId: undefined,
    workCode: undefined,
  });
  expect(query).not.toHaveProperty('serviceBranchName');
});
