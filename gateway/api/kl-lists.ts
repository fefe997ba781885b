import type { Pager } from '../../src/app/core/server/server-reply.ts';
import type { CaseQuery } from '../../src/app/ops/frame/case-record.ts';
import type { RepairQuery } from '../../src/app/ops/frame/repair-record.ts';
import { klPost } from '../kl-router.ts';
import { pageOf } from '../records.ts';
import { caseDto, repairDto } from '../world/kl-rows.ts';
import { findCases, findRepairs } from '../world/kl-search.ts';

klPost<RepairQuery & Pager>('repair/listRepairByWorkStatus', ({ session, body }) => {
  const { list, total } = pageOf(findRepairs(session, body), body);
  return { list: list.map(repairDto), total };
});

klPost<CaseQuery & Pager>('atmcase/listCaseByWorkStatus', ({ session, body }) => {
  const { list, total } = pageOf(findCases(session, body), body);
  return { list: list.map(caseDto), total };
});
