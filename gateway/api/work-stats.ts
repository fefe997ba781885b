/*
 * Counts orders for the company or for the user alone. All counts rest on findWorks, which takes
 * the scope and the search conditions, so a number and a search with the same conditions agree.
 */
import { WorkStatusGroups } from '../../src/app/core/orders/work-order.ts';
import type { WorkQuery } from '../../src/app/work/work-record.ts';
import { post, type Session } from '../router.ts';
import { findWorks, type Scope } from '../world/work-search.ts';

const root = '/api/wendro/work-stat';

post<WorkQuery>(`${root}/status/count`, ({ session, body }) => byStatus(session, 'corp', body));
post<WorkQuery>(`${root}/user/status/count`, ({ session, body }) =>
  byStatus(session, 'user', body),
);

post(`${root}/user/work-fee/count`, ({ session }) => {
  const workStatuses = WorkStatusGroups.finishedWorkStatusList.join();
  return findWorks(session, 'user', { workStatuses, isWorkFee: 'Y' }).length;
});

post(`${root}/user/reject/count`, ({ session }) => {
  return findWorks(session, 'user', { isCheckPass: 'N' }).length;
});

function byStatus(session: Session, scope: Scope, query: WorkQuery) {
  const works = findWorks(session, scope, query);
  // One row for each status that occurs: statuses 3, 5, 3 give two for 3 and one for 5. A status
  // without orders has no row, so the reader must take it as zero.
  return [...new Set(works.map(({ workStatus }) => workStatus))].map((workStatus) => ({
    workStatus,
    workNumber: works.filter((work) => work.workStatus === workStatus).length,
  }));
}
