/*
 * Holds what service companies want rated, the tags they offer, and the ratings themselves. The
 * seeded ratings are derived from the closed orders: `seed` picks the questions and tags of the
 * order's service company and varies the answers by the order's position. Nothing is random, so
 * the same orders in the same sequence get the same ratings.
 */
import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import type {
  ServiceEvaluate,
  ServiceEvaluateTag,
  WorkEvaluateDto,
} from '../../src/app/work/actions/evaluate/evaluation.ts';
import { records } from '../records.ts';
import { nameOf } from './work-operations.ts';
import { works, type Work } from './works.ts';

/**
 * Two lists matched by position: the first label belongs to the first score. They must stay
 * equally long and rise from worst to best, since `seed` counts down from the end.
 */
const five = { labels: '非常不满意,不满意,一般,满意,非常满意', scores: '1,2,3,4,5' };

/** What each service company wants to be rated. */
export const serviceEvaluates = records<ServiceEvaluate & { corpId: string }>(() => [
  { corpId: '3', id: '961', name: '服务态度', ...five },
  { corpId: '3', id: '962', name: '技术水平', ...five },
  { corpId: '3', id: '963', name: '响应速度', labels: '慢,一般,快', scores: '1,3,5' },
  { corpId: '4', id: '964', name: '总体评价', ...five },
]);

/**
 * All tags belong to corporation 3, so seeded ratings of other companies have none.
 */
export const serviceEvaluateTags = records<ServiceEvaluateTag & { corpId: string; id: string }>(
  () =>
    ['准时到达', '技术熟练', '态度友好', '着装整洁', '讲解清楚', '清理现场'].map(
      (tagName, index) => ({ corpId: '3', id: `${971 + index}`, tagName }),
    ),
);

/**
 * Three orders in a row share an entry, and the list starts again after fifteen. The empty entries
 * stand for customers who left no remark.
 */
const remarks = [
  '工程师来得很快，还教我们怎么重启。',
  null,
  '修好了，就是等配件等了一天。',
  null,
  '',
];

/** The ratings of work orders; at the start every closed order has one. */
export const evaluations = records<Omit<WorkEvaluateDto, 'demanderCorpName' | 'workNum'>>(() =>
  works.filter(({ workStatus }) => workStatus === WorkStatus.CLOSED).map(seed),
);

function seed({ workId, serviceCorp, workOperateList = [] }: Work, index: number) {
  // The rating takes its time from the order's own evaluation step, so the two agree; without such
  // a step it is 0.
  const made = workOperateList.find((one) => one.operateTypeName === nameOf('evaluate'));
  const tags = serviceEvaluateTags.filter(({ corpId }) => corpId === serviceCorp);
  return {
    workId,
    remark: remarks[Math.floor(index / 3) % remarks.length],
    operateTime: made?.operateTime ?? 0,
    workEvaluateIndexDtoList: serviceEvaluates
      .filter(({ corpId }) => corpId === serviceCorp)
      .map(({ id, scores }, place) => {
        // Most are content.
        const less = [0, 0, 1, 0, 2, 0, 1, 0, 0, 4][(index + place * 3) % 10];
        // `less` is the number of steps below the best score. At index 4 and place 0 it is 2,
        // which turns five into 3. At index 3 and place 2 it is 4, more than the scale 1,3,5 has,
        // so the lower bound of 0 picks 1.
        const each = scores.split(',');
        return { evaluateId: id, score: each[Math.max(0, each.length - 1 - less)] };
      }),
    workEvaluateTagDtoList: tags.filter((_, place) => (index + place) % 4 === 0),
  };
}
