import { WorkStatus, WorkSysType } from '../../src/app/core/orders/work-order.ts';
import { WendroRight, WmsRight } from '../../src/app/core/session/right-codes.ts';
import { ConfigItem, ConfigItemValue } from '../../src/app/work/config/config-items.ts';
import { refuse, type Session } from '../router.ts';
import { configValue } from './service-config.ts';
import { statusName } from './work-codes.ts';
import { nameOf, operation, type OperationKey } from './work-operations.ts';
import { workTypes } from './work-types.ts';
import { works, type Work } from './works.ts';

/** Says why the caller may not take a step; nothing when he may. */
type Role = (work: Work, session: Session) => string | false;

const creator: Role = (work, { user }) =>
  work.creator !== user.userId && '只有建单人才能进行此操作！';
const demander: Role = (work, { corpId }) =>
  work.demanderCorp !== corpId && '该工单不是您当前企业的报修，请切换企业后重试！';
const company: Role = (work, { corpId }) =>
  work.serviceCorp !== corpId && '该工单不由您当前的企业处理，请切换企业后重试！';
const engineer: Role = (work, session) =>
  company(work, session) ||
  (work.engineer !== session.user.userId && '只有该工单的工程师才能进行此操作！');
const assigned: Role = (work, session) =>
  company(work, session) || (!isAssigned(work, session) && '该工单没有派给您！');
const onlyAssigned: Role = (work, session) =>
  assigned(work, session) || (!!work.assignEngineerList?.[1] && '该工单还派给了其他工程师！');
const unpassedEngineer: Role = (work, session) =>
  engineer(work, session) || (work.finishCheckStatus === 2 && '完成信息已审核通过，不能再修改！');
/** Some demanders let their orders be settled from afar, as far as nobody has to look at the machine. */
const remoteCompany: Role = (work, session) =>
  company(work, session) || (!mayBeRemote(work) && '该工单必须到现场服务！');
const remoteEngineer: Role = (work, session) =>
  engineer(work, session) || remoteCompany(work, session);
/** The engineer, once the office has refused his report. */
const failedEngineer: Role = (work, session) =>
  engineer(work, session) || (work.finishCheckStatus !== 3 && '完成信息不需要修改！');
/** The engineer, as long as his fees aren't complete, or once they were refused. */
const chargingEngineer: Role = (work, session) =>
  engineer(work, session) ||
  (work.workFeeStatus !== 1 && work.feeCheckStatus !== 3 && '费用已录入完成！');
/** One of the engineer's helpers, who arrives for himself. */
const awaitedHelper: Role = (work, session) =>
  company(work, session) || (!isAwaited(work, session) && '该工单不需要您签到，或您已签到！');

/** Without rights the role alone counts; else one of them is enough. `to` null: the state stays. */
type Step = [
  key: OperationKey,
  from: readonly number[],
  role: Role,
  to: number | null,
  ...rights: string[],
];

const { TO_DISPATCH, TO_HANDLE, TO_ASSIGN, TO_CLAIM, TO_SIGN, TO_SERVICE } = WorkStatus;
const { IN_SERVICE, TO_EVALUATE, CLOSED, RETURNED, CANCELED } = WorkStatus;
const claimed = [TO_SIGN, TO_SERVICE, IN_SERVICE];
const right = WendroRight;

/** Whatever users can do to an order. Of several steps with one key, the first that fits is taken. */
const steps: readonly Step[] = [
  ['dispatch', [TO_DISPATCH], demander, TO_HANDLE, right.WORK_DISPATCH],
  ['handle', [TO_HANDLE], company, TO_ASSIGN, right.WORK_HANDLE],
  ['turnHandle', [TO_ASSIGN], company, null, right.WORK_TURN_HANDLE],
  ['assign', [TO_ASSIGN], company, TO_CLAIM, right.WORK_ASSIGN],
  ['claim', [TO_CLAIM], assigned, TO_SIGN, right.WORK_CLAIM],
  ['phone', [TO_ASSIGN], company, null, right.WORK_PHONE_CONFIRM],
  ['phone', [TO_SIGN], engineer, null, right.WORK_PHONE_CONFIRM],
  ['setOut', [TO_SIGN], engineer, null, right.WORK_ENGINEER_GO],
  ['sign', [TO_SIGN], engineer, IN_SERVICE, right.WORK_SIGN],
  ['sign', [TO_SIGN, IN_SERVICE], awaitedHelper, null, right.WORK_SIGN],
  ['finish', [IN_SERVICE], engineer, TO_EVALUATE, right.WORK_LOCAL_FINISH],
  ['remoteFinish', [TO_SERVICE], engineer, TO_EVALUATE, right.WORK_REMOTE_FINISH],
  ['remoteFinish', [TO_SIGN], remoteEngineer, TO_EVALUATE, right.WORK_REMOTE_FINISH],
  ['remoteFinish', [TO_ASSIGN], remoteCompany, TO_EVALUATE, right.WORK_REMOTE_FINISH],
  ['supplementFiles', [CLOSED], unpassedEngineer, null, right.WORK_LOCAL_FINISH],
  ['editFinish', [CLOSED], failedEngineer, null, right.WORK_LOCAL_FINISH],
  ['evaluate', [TO_EVALUATE], creator, CLOSED],

  ['recallRequest', [TO_DISPATCH], creator, CANCELED],
  ['returnToDemander', [TO_HANDLE, TO_ASSIGN], company, RETURNED, right.WORK_SERVICE_RETURN],
  ['returnToCompany', [TO_ASSIGN], company, TO_HANDLE, right.RETURN_ASSIGN_SERVICE],
  ['recallAssignment', [TO_CLAIM], company, TO_ASSIGN, right.WORK_ASSIGN_RECALL],
  ['refuseAssignment', [TO_CLAIM], onlyAssigned, TO_ASSIGN, right.WORK_ASSIGN_REFUSE],
  ['refuseAssignment', [TO_CLAIM], assigned, null, right.WORK_ASSIGN_REFUSE],
  ['returnAssignment', claimed, company, TO_ASSIGN, right.WORK_ASSIGN_RETURN],
  ['delay', [IN_SERVICE], company, null],

  ['book', [TO_HANDLE], company, null, right.WORK_HANDLE],
  ['book', [TO_ASSIGN], company, null, right.WORK_ASSIGN, right.WORK_REMOTE_FINISH],
  ['book', [TO_CLAIM], assigned, null, right.WORK_CLAIM],
  ['book', [TO_SIGN], engineer, null, right.WORK_SIGN, right.WORK_REMOTE_FINISH],
  ['chooseHelpers', [TO_SIGN, IN_SERVICE], engineer, null],
  ['needNoParts', [...claimed, TO_EVALUATE, CLOSED], engineer, null, WmsRight.WARE_APPLY_ADD],
  ['requestParts', [...claimed, TO_EVALUATE, CLOSED], engineer, null, WmsRight.WARE_APPLY_ADD],
  ['replaceParts', [IN_SERVICE], engineer, null, right.WORK_WARE_USED_ADD],
  ['replaceParts', [CLOSED], failedEngineer, null, right.WORK_WARE_USED_ADD],
  [
    'enterFees',
    [TO_EVALUATE, CLOSED],
    chargingEngineer,
    null,
    right.WORK_LOCAL_FINISH,
    right.WORK_REMOTE_FINISH,
  ],
];

/** The order, for those who take part in it: its demander, its service company and its engineers. */
export function readWork({ corpId, user }: Session, workId?: string): Work {
  const work = works.find((one) => one.workId === `${workId}`);
  const corps = [work?.demanderCorp, work?.serviceCorp];
  const people = [
    work?.engineer,
    ...(work?.assignEngineerList ?? []).map(({ userId }) => userId),
    ...(work?.togetherEngineerList ?? []).map(({ engineerId }) => engineerId),
  ];
  const takesPart = (corpId && corps.includes(corpId)) || people.includes(user.userId);
  return work && takesPart ? work : refuse('工单不存在，或您无权查看该工单！');
}

/**
 * Refuses unless state, right and role allow the step. What it gives is taken once the rest of the
 * request is in order: it changes the order, moves it on and writes its history.
 */
export function allowStep(session: Session, workId: string | undefined, key: OperationKey) {
  const work = readWork(session, workId);
  const possible = steps.filter(([one, from]) => one === key && from.includes(work.workStatus));
  if (!possible.length) refuse(`${stateOf(work)}，不能“${nameOf(key)}”！`);
  const granted = possible.filter(
    ([, , , , ...rights]) => !rights.length || rights.some((code) => session.rights.includes(code)),
  );
  if (!granted.length) refuse(`您在当前企业没有“${nameOf(key)}”的权限！`);
  const step = granted.find(([, , role]) => !role(work, session));
  // The last of several steps is open to the most people, so its reason fits everybody who is refused.
  if (!step) refuse(granted.at(-1)?.[2](work, session) || '');
  const [, , , to] = step;

  return {
    work,
    take(changes: Partial<Work>, ...details: string[]) {
      Object.assign(work, changes, to && { workStatus: to });
      const entry = operation(key, Date.now(), session.user.userName, ...details);
      work.workOperateList = [entry, ...(work.workOperateList ?? [])];
      return entry;
    },
  };
}

/** For refusals: where the order stands by now. */
export function stateOf({ workStatus }: Work): string {
  return `工单现在是“${statusName(workStatus)}”`;
}

function mayBeRemote({ demanderCorp, workType }: Work): boolean {
  const sysType = workTypes.find(({ id }) => id === workType)?.sysType;
  const { INSTALL, PATROL } = WorkSysType;
  const allowed = configValue(demanderCorp, ConfigItem.WORK_ALLOW_REMOTE_FINISH);
  return allowed === ConfigItemValue.ALLOW && sysType !== INSTALL && sysType !== PATROL;
}

function isAwaited(work: Work, { user }: Session): boolean {
  const { togetherEngineerList = [], workSignList = [] } = work;
  return (
    togetherEngineerList.some(({ engineerId }) => engineerId === user.userId) &&
    !workSignList.some(({ operator }) => operator === user.userId)
  );
}

function isAssigned({ assignEngineerList = [] }: Work, { user }: Session): boolean {
  return assignEngineerList.some(({ userId }) => userId === user.userId);
}
