import { Utils } from '../../../core/texts/utils';
import { type ServiceEvaluate, starsOf, type WorkEvaluateDto } from './evaluation';

export interface Period {
  label: string;
  start: Date;
}

const starts: Record<string, (now: Date) => unknown> = {
  本日: () => undefined,
  近三日: (date) => Utils.addDate2(date, 'day', -2),
  本周: (date) => Utils.addDate2(date, 'day', 1 - (date.getDay() || 7)),
  近两周: (date) => Utils.addDate2(date, 'day', -13),
  本月: (date) => date.setDate(1),
  近三月: (date) => Utils.addDate2(date, 'month', -3),
  近半年: (date) => Utils.addDate2(date, 'month', -6),
  近一年: (date) => Utils.addDate2(date, 'year', -1),
  近三年: (date) => Utils.addDate2(date, 'year', -3),
  全部: (date) => Utils.addDate2(date, 'year', -300),
};

/** The periods that end now; the server counts the first day whole. */
export function periodsTo(now: Date): Period[] {
  return Object.entries(starts).map(([label, goBack]) => {
    const start = new Date(now);
    goBack(start);
    return { label, start };
  });
}

/** What a period's evaluations say of one index. */
export function summaryOf(evaluations: readonly WorkEvaluateDto[], index?: ServiceEvaluate) {
  const scoreArr = starsOf(index?.scores);
  const given = evaluations.flatMap(({ workEvaluateIndexDtoList }) =>
    (workEvaluateIndexDtoList ?? [])
      .filter(({ evaluateId }) => evaluateId === index?.id)
      .map(({ score }) => `${score}`),
  );
  /** From the middle star on, the customer is content. */
  const content = Math.floor(scoreArr.length / 2);
  const satisfactionNum = given.filter(
    (score) => Number(score) >= Number(scoreArr[content]),
  ).length;
  return {
    workNum: evaluations.at(0)?.workNum ?? 0,
    workEvaluateNum: evaluations.length,
    // Evaluations that don't rate this index count as well.
    satisfactionRate: evaluations.length
      ? Math.round((satisfactionNum * 100) / evaluations.length)
      : 0,
    rows: scoreArr.map((score, place) => {
      const count = given.filter((one) => one === score).length;
      return {
        stars: place + 1,
        count,
        share: evaluations.length ? (count / evaluations.length) * 100 : 0,
        isContent: place >= content,
      };
    }),
  };
}
