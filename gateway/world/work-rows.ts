import { SatisfactionLevel } from '../../src/app/core/orders/work-order.ts';
import type { WorkDetail, WorkRow } from '../../src/app/work/work-record.ts';
import { areasTo } from './areas.ts';
import { branches } from './branches.ts';
import { brands, models, specifications } from './catalogue.ts';
import { corps } from './corps.ts';
import { customers, deviceBranches } from './customers.ts';
import { classNames } from './devices.ts';
import { users } from './users.ts';
import {
  serviceModes,
  statusName,
  warrantyModes,
  workFeeStatuses,
  workPriorities,
  workSources,
} from './work-codes.ts';
import { workTypes } from './work-types.ts';
import type { Derived, Work } from './works.ts';

/** The names behind the ids and codes of an order. */
export function namesOf(work: Work): Pick<WorkDetail, Derived> {
  const type = workTypes.find(({ id }) => id === work.workType);
  const engineers = work.assignEngineerList?.map(({ userId }) => userName(userId)) ?? [];
  return {
    workTypeName: type?.name ?? '',
    workSysType: type?.sysType ?? 0,
    workStatusName: statusName(work.workStatus),
    demanderCorpName: corps.find(({ corpId }) => corpId === work.demanderCorp)?.shortName ?? '',
    customCorpName: customers.find(({ customId }) => customId === work.customId)?.customCorpName,
    deviceBranchName: deviceBranches.find(({ branchId }) => branchId === work.deviceBranch)
      ?.branchName,
    serviceBranchName: branches.find(({ branchId }) => branchId === work.serviceBranch)?.branchName,
    engineerName: userName(work.engineer),
    engineerNames: engineers.join(','),
  };
}

/** The row of a list. */
export function rowOf(work: Work): WorkRow {
  const { workId, workStatus, createTime, checkWorkCode, contactName, contactPhone } = work;
  const { address, finishCheckStatus, feeCheckStatus, workFeeStatus } = work;
  const { workSysType: _sysType, ...names } = namesOf(work);
  return {
    ...names,
    workId,
    workStatus,
    createTime,
    checkWorkCode,
    contactName,
    contactPhone,
    address,
    finishCheckStatus,
    feeCheckStatus,
    workFeeStatus,
  };
}

/** The whole order, as this user sees it. */
export function detailOf(work: Work, userId: string): WorkDetail {
  const { source, priority, filesStatus: _files, followers, ...stored } = work;
  return {
    ...stored,
    ...namesOf(work),
    sourceName: nameOf(workSources, source),
    priorityName: nameOf(workPriorities, priority),
    serviceModeName: nameOf(serviceModes, work.serviceMode),
    warrantyModeName: nameOf(warrantyModes, work.warrantyMode),
    workFeeStatusName: nameOf(workFeeStatuses, work.workFeeStatus),
    solveName: work.solved && (work.solved === 'Y' ? '是' : '否'),
    satisfactionName: SatisfactionLevel.find(({ value }) => value === work.satisfaction)?.label,
    ...classNames(work.smallClass),
    specificationName: named(specifications, work.specification),
    brandName: named(brands, work.brand),
    modelName: named(models, work.model),
    districtName: areasTo(work.district ?? '')
      .map(({ label }) => label)
      .join(''),
    isAttention: followers.includes(userId),
    currentTime: Date.now(),
  };
}

function named(rows: { id: string; name: string }[], wanted?: string): string | undefined {
  return rows.find(({ id }) => id === wanted)?.name;
}

function nameOf(codes: { code: number; name: string }[], wanted?: number): string | undefined {
  return codes.find(({ code }) => code === wanted)?.name;
}

export function userName(id?: string): string {
  return users.find(({ userId }) => userId === id)?.userName ?? '';
}
