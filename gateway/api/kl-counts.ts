import { WendroRight } from '../../src/app/core/right-codes.ts';
import { post, type Session } from '../router.ts';
import { cases, repairs, type KlWork } from '../world/kl-works.ts';

interface Query {
  /** Joined by commas, or one as a number. */
  workStatuses: string | number;
  serviceId: string;
  /** "Y": the user's own. */
  ifUserKey: string;
  /** "Y": without those that have become a CASE. */
  exceptRelateCase: string;
}

post<Query>('/api/wendro/kl/atmcase-stat/status/count', ({ session, body }) =>
  byStatus(find(cases, session, body)),
);

post('/api/wendro/kl/atmcase-pic/count/notAuditCasePic', ({ session }) => {
  return find(cases, session, { ifUserKey: 'Y' }).filter((one) => one.picturesMissing).length;
});

post<Query>('/api/wendro/kl/repair-stat/status/count', ({ session, body }) =>
  byStatus(
    find(repairs, session, body).filter(
      ({ serviceId, caseId }) =>
        isIn(body.serviceId, serviceId) && !(body.exceptRelateCase === 'Y' && caseId),
    ),
  ),
);

function find<Work extends KlWork>(works: Work[], session: Session, query: Partial<Query>): Work[] {
  if (!session.rights.includes(WendroRight.IS_KL_INTEGRATING)) return [];
  return works.filter(
    ({ corpId, workStatus, engineer }) =>
      corpId === session.corpId &&
      isIn(query.workStatuses, workStatus) &&
      (query.ifUserKey !== 'Y' || engineer === session.user.userId),
  );
}

function isIn(list: string | number | undefined, code: string | number): boolean {
  return list === undefined || `${list}`.split(',').includes(`${code}`);
}

function byStatus(works: KlWork[]) {
  return [...new Set(works.map(({ workStatus }) => workStatus))].map((workStatus) => ({
    workStatus,
    workNumber: works.filter((work) => work.workStatus === workStatus).length,
  }));
}
