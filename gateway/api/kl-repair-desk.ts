import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import type { RepairDto } from '../../src/app/ops/frame/repair-record.ts';
import { klPost } from '../kl-router.ts';
import { refuse, type Session } from '../router.ts';
import { dayOf, hour } from '../world/days.ts';
import { bankOf, headOf, siteNamed, siteOf } from '../world/kl-banks.ts';
import { modelOf, numbersIn } from '../world/kl-machines.ts';
import {
  allowRepairStep,
  mayStepRepair,
  moveWithCase,
  prepareRepairStep,
  type RepairStepKey,
} from '../world/kl-repair-steps.ts';
import { appTypes, orderStatuses, type Repair } from '../world/kl-repairs.ts';
import { caseDto, repairDto } from '../world/kl-rows.ts';
import { findCases, readCase, readRepair } from '../world/kl-search.ts';
import { managers, stations } from '../world/kl-staff.ts';
import { markup } from '../world/work-operations.ts';

interface Ids {
  repairId: string;
}

/** What all steps send besides their form. */
interface Stamped {
  id: string;
  modTime: string;
}

/** A request for the form of a step, if the user may take it. */
function prepare(session: Session, repairId: string | undefined, step: RepairStepKey) {
  const repair = readRepair(session, repairId);
  prepareRepairStep(session, repair, step);
  return { repairDto: repairDto(repair), modTime: repair.modTime };
}

/** What the filter of the list offers. */
klPost('repair/queryRepair', () => ({
  mapDispatchWorkStatus: orderStatuses,
  mapAppType: appTypes,
  reportTimeFrom: dayOf(Date.now() - 90 * 24 * hour),
  reportTimeTo: dayOf(Date.now()),
}));

/** The manager phones before anybody is sent, the engineer once he has accepted. */
function remoteStep(session: Session, repair: Repair): RepairStepKey {
  return mayStepRepair(session, repair, 'remoteByManager') ? 'remoteByManager' : 'remoteByEngineer';
}

klPost<Ids>('repair/phoneHandle', ({ session, body: { repairId } }) =>
  prepare(session, repairId, remoteStep(session, readRepair(session, repairId))),
);

klPost<RepairDto & Stamped>('repair/phoneHandleSubmit', ({ session, body }) => {
  const repair = readRepair(session, body.id);
  const step = allowRepairStep(session, repair, remoteStep(session, repair), body.modTime);
  const { displayBeginWorkTime = '', displayEndWorkTime = '', dealNote } = body;
  if (!displayBeginWorkTime || !displayEndWorkTime) refuse('请填写处理时间！');
  if (displayEndWorkTime < displayBeginWorkTime) refuse('处理结束时间不能早于处理开始时间');
  if (!dealNote) refuse('请填写处理情况！');
  const changes = {
    ...machinesIn(body),
    displayBeginWorkTime,
    displayEndWorkTime,
    dealNote: markup([dealNote]),
    remoteFlagName: '是',
  };
  step.take(changes, {}, dealNote);
});

const returnReasons: Record<string, string | undefined> = {
  1: '非本公司设备',
  2: '重复报修',
  3: '信息不完整',
  9: '客户要求取消',
  10: '其他',
};

klPost<Ids>('repair/returnHandle', ({ session, body: { repairId } }) => ({
  ...prepare(session, repairId, 'return'),
  returnReasonMap: returnReasons,
}));

klPost<Stamped & { retReason: string; dealNote: string }>(
  'repair/returnHandleSubmit',
  ({ session, body: { id, modTime, retReason = '', dealNote } }) => {
    const step = allowRepairStep(session, readRepair(session, id), 'return', modTime);
    const reason = returnReasons[retReason] ?? refuse('请选择退单原因！');
    if (!dealNote) refuse('请填写退单意见！');
    step.take({ retReasonName: reason, dealNote: markup([dealNote]) }, {}, reason, dealNote);
  },
);

klPost<Ids>('repair/turnHandle', ({ session, body: { repairId } }) =>
  prepare(session, repairId, 'turn'),
);

/** The station that serves a bank; nobody's for a head office. */
klPost<{ bankCode: string }>('repair/findBureauAndBranchMap', ({ body }) => {
  const station = stations.find(
    ({ branchId }) => branchId === bankOf(body.bankCode)?.serviceBranch,
  );
  return { depotId: station?.branchId ?? '', depotName: station?.branchName ?? '' };
});

klPost<RepairDto & Stamped>('repair/turnHandleSubmit', ({ session, body }) => {
  const step = allowRepairStep(session, readRepair(session, body.id), 'turn', body.modTime);
  const { bankCode } = bankOf(body.bankCode) ?? refuse('请选择报修客户！');
  const station =
    stations.find(({ branchId }) => branchId === body.depotId) ?? refuse('请选择服务站！');
  const manager =
    managers.find(({ userId }) => userId === body.manager) ?? refuse('请选择服务主管！');
  const { branchId, branchName = '' } = body;
  if (branchId && !siteOf(branchId)?.bankCode.startsWith(bankCode)) refuse('网点不属于该客户！');
  const site =
    siteOf(branchId) ??
    (branchName ? siteNamed(bankCode, station.branchId, branchName) : undefined);
  const changes = {
    ...machinesIn(body),
    bankCode,
    branchId: site?.branchId ?? '',
    branchName: site?.branchName ?? '',
    depotId: station.branchId,
    manager: manager.userId,
  };
  step.take(changes, {}, `${station.branchName} ${manager.userName}`);
});

klPost<Ids>('repair/associateCase', ({ session, body: { repairId } }) =>
  prepare(session, repairId, 'associate'),
);

/** The engineer's open CASEs for the bank of the request, at its station. */
klPost<Ids>('repair/pickRelevanceCaseId', ({ session, body: { repairId } }) => {
  const { depotId: serviceBranch, bankCode } = readRepair(session, repairId);
  const workStatuses = [WorkStatus.TO_SIGN, WorkStatus.IN_SERVICE].join();
  const query = { serviceBranch, customId: headOf(bankCode), workStatuses, ifUserKey: 'Y' };
  return findCases(session, query).map(caseDto);
});

klPost<Stamped & { yjcaseId: string }>('repair/associateCaseSubmit', ({ session, body }) => {
  const repair = readRepair(session, body.id);
  const step = allowRepairStep(session, repair, 'associate', body.modTime);
  const one = readCase(session, body.yjcaseId);
  if (one.workStatus === WorkStatus.CANCELED) refuse('该CASE已取消，不能关联！');
  if (!one.customId.startsWith(headOf(repair.bankCode))) refuse('该CASE不属于报修客户，不能关联！');
  step.take({ caseId: one.workCode }, {}, one.workCode);
  moveWithCase(session, one, '到达现场');
});

/** The machines of a form, of which each has both numbers. */
function machinesIn({ deviceType, deviceCode = '', num = '' }: RepairDto) {
  if (deviceType && !modelOf(deviceType)) refuse('机器型号不存在！');
  if (deviceCode.split(',').length !== num.split(',').length) refuse('制造号和终端号数量不一致！');
  return { deviceType, deviceCode, num: numbersIn(num) };
}
