import { WendroRight } from '../../src/app/core/right-codes.ts';
import { WorkStatus } from '../../src/app/core/work-order.ts';
import type { WorkRequest } from '../../src/app/work/create/work-request.ts';
import { post, refuse, type Session } from '../router.ts';
import { dayOf } from '../world/days.ts';
import { demanderOf } from '../world/demanders.ts';
import { keepFiles, machineOf, namedFields, placeOf } from '../world/entered-work.ts';
import { operation } from '../world/work-operations.ts';
import { workTypes } from '../world/work-types.ts';
import { works, type Work } from '../world/works.ts';

/** Makes the order, and gives its id. */
post<WorkRequest>('/api/wendro/work-request/add', async ({ session, body }) => {
  if (!session.rights.includes(WendroRight.WORK_ADD)) refuse('您没有新建工单的权限！');
  const demanderCorp = demanderOf(session, body.demanderCorp);
  const { workType, customCorpName, contactName, contactPhone, district } = body;
  if (!workTypes.some(({ id }) => id === workType)) refuse('请选择工单类型！');
  if (!customCorpName || !district) refuse('请选择客户和行政区划！');
  if (!contactName || !contactPhone) refuse('请填写联系人和联系电话！');
  if (!body.serviceRequest && !body.faultTypeList?.length) refuse('请填写服务请求！');

  const fileList = await keepFiles(session, body.fileList ?? []);
  const work: Work = {
    ...newOrder(session, demanderCorp),
    ...machineOf(body),
    ...placeOf(demanderCorp, body),
    deviceDescription: body.deviceDescription ?? undefined,
    workType: workType ?? '',
    checkWorkCode: body.checkWorkCode ?? '',
    zone: body.zone ?? undefined,
    warranty: body.warranty ?? undefined,
    warrantyMode: body.warrantyMode ?? undefined,
    priority: body.priority,
    solution: body.solution,
    requireSolveTime: timeIn(body.requireSolveTime),
    bookTimeEnd: timeIn(body.bookTimeEnd),
    faultTime: timeIn(body.faultTime),
    faultCode: body.faultCode ?? '',
    faultType: body.faultTypeList?.map(({ name }) => name).join(),
    serviceRequest: body.serviceRequest,
    fileList,
    customFieldDataList: namedFields(body.customFieldDataList),
  };
  works.push(work);
  return work.workId;
});

/** A demander's own request waits for him to dispatch it; a service company keeps what it enters. */
function newOrder({ corpId, user }: Session, demanderCorp: string) {
  const now = Date.now();
  const today = works.filter(({ createTime }) => dayOf(createTime) === dayOf(now));
  const number = `${today.length + 1}`.padStart(4, '0');
  const own = corpId === demanderCorp;
  return {
    workId: `${Math.max(...works.map(({ workId }) => Number(workId))) + 1}`,
    workCode: `GD${dayOf(now).replaceAll('-', '')}${number}`,
    workStatus: own ? WorkStatus.TO_DISPATCH : WorkStatus.TO_HANDLE,
    source: own ? 1 : 2,
    createTime: now,
    creator: user.userId,
    demanderCorp,
    serviceCorp: own ? undefined : corpId,
    serviceMode: 1,
    followers: [],
    workOperateList: [operation('create', now, user.userName)],
  };
}

function timeIn(text?: string): number | undefined {
  return text ? Date.parse(text) : undefined;
}
