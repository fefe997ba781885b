/*
 * Takes the evaluation of an order and reports to a service company what was said of it. The two
 * lists tell the app what can be rated; adding checks the scores against the same list, stores the
 * evaluation and then takes the step on the order. Both reports go through one function, which
 * joins the stored evaluations with the orders that the caller's company served.
 */
import type {
  WorkEvaluateDto,
  WorkEvaluateIndexDto,
} from '../../src/app/work/actions/evaluate/evaluation.ts';
import { post, refuse, type Session } from '../router.ts';
import { dayOf, startOf } from '../world/days.ts';
import { evaluations, serviceEvaluates, serviceEvaluateTags } from '../world/evaluations.ts';
import { namesOf } from '../world/work-rows.ts';
import { allowStep } from '../world/work-steps.ts';
import { works } from '../world/works.ts';

// What can be rated, and the tags for it: of the company that is named, else of the caller's own.
post<{ serviceCorp: string }>('/api/wendro/service-evaluate/list', ({ session, body }) =>
  serviceEvaluates.filter(({ corpId }) => corpId === (body.serviceCorp ?? session.corpId)),
);
post<{ serviceCorp: string }>('/api/wendro/service-evaluate-tag/list', ({ session, body }) =>
  serviceEvaluateTags.filter(({ corpId }) => corpId === (body.serviceCorp ?? session.corpId)),
);

interface Evaluation {
  workId: string;
  remark: string;
  workEvaluateIndexDtoList: WorkEvaluateIndexDto[];
  workEvaluateTagDtoList: { id: string }[];
}

post<Evaluation>('/api/wendro/work-evaluate/add', ({ session, body }) => {
  // An omitted remark is stored as null, but goes to the order's step as an empty text.
  const { remark = null, workEvaluateIndexDtoList: rated, workEvaluateTagDtoList = [] } = body;
  const { work, take } = allowStep(session, body.workId, 'evaluate');
  // The list is empty when the app wasn't told what to rate.
  const indexes = serviceEvaluates.filter(
    ({ corpId }) => corpId === work.serviceCorp && rated?.length !== 0,
  );
  // Runs over what can be rated, not over what was sent, so unknown ids drop out and a missing
  // score is refused. With possible scores "1,2,3", a "2" passes and a "4" doesn't. Leaving the
  // whole list out still asks for all scores; an empty one asks for none.
  const scores = indexes.map(({ id, name, scores: possible }) => {
    const given = rated?.find(({ evaluateId }) => evaluateId === id)?.score;
    if (!given || !possible.split(',').includes(given)) refuse(`请评价“${name}”！`);
    return { evaluateId: id, score: given };
  });
  if ((remark?.length ?? 0) > 100) refuse('评价长度需小于等于100！');
  // Stored after the last check, so a refused evaluation leaves no entry.
  evaluations.push({
    workId: work.workId,
    remark,
    operateTime: Date.now(),
    workEvaluateIndexDtoList: scores,
    workEvaluateTagDtoList: serviceEvaluateTags.filter(
      ({ id, corpId }) =>
        corpId === work.serviceCorp && workEvaluateTagDtoList.some((tag) => tag.id === id),
    ),
  });
  take({}, remark ?? '');
});

interface Period {
  dateBegin: string;
  dateEnd: string;
}

post<Period>('/api/wendro/work-evaluate/list', ({ session, body }) => received(session, body));

// The filter comes after the count, so workNum still covers the company's orders of the whole
// period.
post<Period & WorkEvaluateIndexDto>('/api/wendro/work-evaluate/listByIndex', ({ session, body }) =>
  received(session, body).filter(({ workEvaluateIndexDtoList }) =>
    workEvaluateIndexDtoList?.some(
      ({ evaluateId, score }) => evaluateId === body.evaluateId && score === body.score,
    ),
  ),
);

/** What was said of the caller's company, the latest first; the first day counts whole. */
function received({ corpId }: Session, period: Partial<Period>): WorkEvaluateDto[] {
  // Without a readable begin the period starts with the day of time 0; without a readable end it
  // lasts until now. The end is an exact moment and is itself included.
  const from = startOf(dayOf(Date.parse(period.dateBegin ?? '') || 0));
  const to = Date.parse(period.dateEnd ?? '') || Date.now();
  const within = (time: number) => from <= time && time <= to;
  const served = works.filter(({ serviceCorp }) => serviceCorp === corpId);
  // Counts orders by their creation, while the evaluations below are chosen by when they were
  // given. Each row carries the same number.
  const workNum = served.filter(({ createTime }) => within(createTime)).length;
  return evaluations
    .filter(({ operateTime }) => within(operateTime))
    .flatMap((one) => {
      // An evaluation drops out if its order wasn't served by this company or its demander has no
      // name.
      const work = served.find(({ workId }) => workId === one.workId);
      const { demanderCorpName } = work ? namesOf(work) : {};
      return demanderCorpName ? [{ ...one, demanderCorpName, workNum }] : [];
    })
    .sort((one, other) => other.operateTime - one.operateTime);
}
