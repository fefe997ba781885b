/*
 * Creates an order from the request form. The right is checked before enteredWork builds the
 * order, and it joins the shared list only once that has succeeded.
 */
import { WendroRight } from '../../src/app/core/session/right-codes.ts';
import type { WorkRequest } from '../../src/app/work/create/work-request.ts';
import { post, refuse } from '../router.ts';
import { enteredWork } from '../world/entered-work.ts';
import { works } from '../world/works.ts';

/** Makes the order, and gives its id. */
post<WorkRequest>('/api/wendro/work-request/add', async ({ session, body }) => {
  if (!session.rights.includes(WendroRight.WORK_ADD)) refuse('您没有新建工单的权限！');
  const work = await enteredWork(session, body);
  works.push(work);
  return work.workId;
});
