import { WorkStatusGroups } from '../../src/app/core/orders/work-order.ts';
import type { Pager } from '../../src/app/core/server/server-reply.ts';
import type { WorkQuery } from '../../src/app/work/work-record.ts';
import { pageOf } from '../records.ts';
import { get, post } from '../router.ts';
import { rowOf } from '../world/work-rows.ts';
import { findWorks } from '../world/work-search.ts';
import type { Work } from '../world/works.ts';

const root = '/api/wendro/work-request';

post<WorkQuery & Pager>(`${root}/query`, ({ session, body }) =>
  rows(findWorks(session, 'corp', body), body),
);

post<WorkQuery & Pager>(`${root}/user/query`, ({ session, body }) =>
  rows(findWorks(session, 'user', body), body),
);

post<WorkQuery & Pager>(`${root}/user/todo/query`, ({ session, body }) => {
  const open = WorkStatusGroups.todoWorkStatusList.join();
  return rows(
    findWorks(session, 'user', { ...body, workStatuses: body.workStatuses || open }),
    body,
  );
});

get(`${root}/getReplenishCount`, ({ session }) => {
  return findWorks(session, 'user', { filesStatus: '2' }).length;
});

function rows(works: Work[], pager: Partial<Pager>) {
  const { list, total } = pageOf(works, pager);
  return { list: list.map(rowOf), total };
}
