/*
 * Records a job after the fact: it checks the right, the branch and the dates, builds an order as
 * a normal request would and stores it as already finished and waiting for evaluation. The steps
 * in between are skipped, so what they would have set is filled in here.
 */
import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import { WendroRight } from '../../src/app/core/session/right-codes.ts';
import type { SupplementRecord, WorkRequest } from '../../src/app/work/create/work-request.ts';
import { post, refuse } from '../router.ts';
import { branches } from '../world/branches.ts';
import { enteredWork } from '../world/entered-work.ts';
import { operation } from '../world/work-operations.ts';
import { works } from '../world/works.ts';

/** A job that was done without an order: it gets one, which is finished at once. */
post<WorkRequest & SupplementRecord>(
  '/api/wendro/work-finish/engineer/supplement',
  async ({ session, body }) => {
    const { userId, userName } = session.user;
    if (!session.rights.includes(WendroRight.WORK_SUPPLEMENT)) refuse('您没有补建工单的权限！');
    // The branch must be of the caller's company and count the caller among its engineers.
    const branch = branches.find(
      ({ branchId, corpId, engineerIds }) =>
        branchId === body.serviceBranch &&
        corpId === session.corpId &&
        engineerIds.includes(userId),
    );
    if (!branch) refuse('请选择您所属的服务网点！');
    const raised = Date.parse(body.dispatchTime ?? '');
    if (!raised) refuse('提单日期:为必填项');
    if (!body.address) refuse('详细地址:为必填项');

    // Builds the order only after the checks above, so a refused job doesn't get that far.
    const work = await enteredWork(session, body);
    const now = Date.now();
    // The built order is spread first so that the values below win over it. The finish goes to the
    // front of the operations, before those already there.
    works.push({
      ...work,
      isSupplement: 'Y',
      source: 3,
      workStatus: WorkStatus.TO_EVALUATE,
      serviceCorp: session.corpId,
      serviceBranch: branch.branchId,
      engineer: userId,
      assignEngineerList: [{ userId }],
      startTime: raised,
      endTime: now,
      solved: 'Y',
      finishDescription: body.solution ?? '',
      workFeeStatus: 1,
      finishCheckStatus: 1,
      workOperateList: [operation('finish', now, userName), ...(work.workOperateList ?? [])],
    });
    return work.workId;
  },
);
