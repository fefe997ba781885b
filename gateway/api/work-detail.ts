/*
 * Shows one order and lets its engineer book a time, choose helpers or state that no parts are
 * needed, and lets users follow it. The steps share one pattern: allowStep checks the step and
 * hands back the order, then take receives the changed fields and, for some, a text on what was
 * done. Following is no such step: it needs readWork and a right, and writes the followers
 * directly.
 */
import { WendroRight } from '../../src/app/core/session/right-codes.ts';
import { get, post, refuse, type Session } from '../router.ts';
import { timeOf } from '../world/days.ts';
import { helpersIn } from '../world/entered-work.ts';
import { detailOf } from '../world/work-rows.ts';
import { allowStep, readWork } from '../world/work-steps.ts';

get('/api/wendro/work-request/detail/:workId', ({ session, path }) =>
  detailOf(readWork(session, path['workId']), session.user.userId),
);

post<{ workId: string; bookTimeEnd: string }>(
  '/api/wendro/work-booking/engineer/change',
  ({ session, body }) => {
    const booking = allowStep(session, body.workId, 'book');
    const bookTimeEnd = Date.parse(body.bookTimeEnd ?? '');
    // A missing or unreadable date parses to NaN, which is refused here before take sees it.
    if (!bookTimeEnd) refuse('请选择预约时间');
    booking.take({ bookTimeEnd }, timeOf(bookTimeEnd));
  },
);

/** The list takes the place of the former one. */
post<{ workId: string; togetherEngineerList: { engineerId: string }[] }>(
  '/api/wendro/work-deal/update/togetherEngineers',
  ({ session, body }) => {
    const choice = allowStep(session, body.workId, 'chooseHelpers');
    // The helpers are checked against the order, so allowStep has to come first. Joining an empty
    // list gives an empty text, for which "无" stands in.
    const togetherEngineerList = helpersIn(session, choice.work, body.togetherEngineerList);
    choice.take(
      { togetherEngineerList },
      togetherEngineerList.map(({ engineerName }) => engineerName).join('，') || '无',
    );
  },
);

post<{ workId: string }>('/api/wendro/work-attention/add', ({ session, body }) =>
  follow(session, body.workId, true),
);
post<{ workId: string }>('/api/wendro/work-attention/delWorkAttention', ({ session, body }) =>
  follow(session, body.workId, false),
);

function follow(session: Session, workId: string | undefined, follows: boolean) {
  const work = readWork(session, workId);
  if (!session.rights.includes(WendroRight.WORK_ATTENTION)) refuse('您没有关注工单的权限！');
  const { userId } = session.user;
  // The user is taken out first in both cases, so following twice leaves one entry and unfollowing
  // without having followed changes nothing.
  const others = work.followers.filter((follower) => follower !== userId);
  work.followers = follows ? [...others, userId] : others;
}

get('/api/wms/ware-apply/no-apply/:workId', ({ session, path }) => {
  const decision = allowStep(session, path['workId'], 'needNoParts');
  // A confirmation is given once; a second call would overwrite the time of the first.
  if (decision.work.wareConfirmTime) refuse('备件已确认！');
  decision.take({ wareConfirmTime: Date.now() });
});
