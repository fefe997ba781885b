import { Utils } from '../../../core/texts/utils';
import type { ServiceEvaluate, WorkEvaluateDto } from './evaluation';
import { periodsTo, summaryOf } from './received';

const index = (scores: string): ServiceEvaluate => ({ id: '1', name: '态度', labels: '', scores });
const given = (...scores: (string | null)[]) =>
  scores.map((score) => ({
    workNum: 9,
    workEvaluateIndexDtoList: score && [
      { evaluateId: '1', score },
      { evaluateId: '2', score: '5' },
    ],
  })) as WorkEvaluateDto[];

it.each([
  ['1,2,3,4,5', given('3', '5', '2'), 67, [0, 1, 1, 0, 1]],
  // Rounded up; one says nothing of this index.
  ['1,2,3', given('1', '1', '1', '1', '1', '1', '2', null), 13, [6, 1, 0]],
  ['1,5', given('1', '5'), 50, [1, 1]],
  // 57.5, which the computer may hold as a little less.
  ['1,2', given(...Array.from({ length: 40 }, (_, at) => (at < 23 ? '2' : '1'))), 58, [17, 23]],
  ['1,2,3', [], 0, [0, 0, 0]],
])('sums up what was given of the scores %s', (scores, evaluations, rate, counts) => {
  const summary = summaryOf(evaluations, index(scores));
  expect(summary.satisfactionRate).toBe(rate);
  expect(summary.rows.map(({ count }) => count)).toEqual(counts);
  expect(summary).toMatchObject({
    workEvaluateNum: evaluations.length,
    workNum: evaluations.length && 9,
  });
});

it.each([
  // A Sunday.
  ['2026-05-31', '本日 05-31,近三日 05-29,本周 05-25,近两周 05-18,本月 05-01,近三月 03-03'],
  ['2026-07-01', '本日 07-01,近三日 06-29,本周 06-29,近两周 06-18,本月 07-01,近三月 04-01'],
])('counts the periods back from %s', (today, expected) => {
  const periods = periodsTo(new Date(`${today}T10:30:00`));
  const days = periods.map(({ label, start }) => `${label} ${Utils.fmtYMD(start).slice(5)}`);
  expect(days.slice(0, 6).join()).toBe(expected);
  expect(periods.map(({ start }) => Utils.fmtHm(start))).toEqual(periods.map(() => '10:30'));
  expect(periods.at(-1)?.start.getFullYear()).toBe(1726);
});
