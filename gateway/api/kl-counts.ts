import type { CaseQuery } from '../../src/app/ops/frame/case-record.ts';
import type { RepairQuery } from '../../src/app/ops/frame/repair-record.ts';
import { post } from '../router.ts';
import { findCases, findRepairs } from '../world/kl-search.ts';
import type { Stepped } from '../world/kl-steps.ts';

// Whoever isn't of the maker's staff gets zeros: the app also asks on screens that all users see.

post<CaseQuery>('/api/wendro/kl/atmcase-stat/status/count', ({ session, body }) =>
  byStatus(findCases(session, body)),
);

post('/api/wendro/kl/atmcase-pic/count/notAuditCasePic', ({ session }) => {
  return findCases(session, { ifUserKey: 'Y' }).filter((one) => one.photosMissing).length;
});

post<RepairQuery>('/api/wendro/kl/repair-stat/status/count', ({ session, body }) =>
  byStatus(findRepairs(session, body)),
);

function byStatus(rows: Stepped[]) {
  return [...new Set(rows.map(({ workStatus }) => workStatus))].map((workStatus) => ({
    workStatus,
    workNumber: rows.filter((row) => row.workStatus === workStatus).length,
  }));
}
