import type { WorkDetail, WorkRow } from '../../src/app/work/work-record.ts';
import { branches } from './branches.ts';
import { corps } from './corps.ts';
import { customers, deviceBranches } from './customers.ts';
import { users } from './users.ts';
import { workStatuses } from './work-codes.ts';
import { workTypes } from './work-types.ts';
import type { Derived, Work } from './works.ts';

/** The names behind the ids and codes of an order. */
export function namesOf(work: Work): Pick<WorkDetail, Derived> {
  const type = workTypes.find(({ id }) => id === work.workType);
  const engineers = work.assignEngineerList?.map(({ userId }) => userName(userId)) ?? [];
  return {
    workTypeName: type?.name ?? '',
    workSysType: type?.sysType ?? 0,
    workStatusName: workStatuses.find(({ code }) => code === work.workStatus)?.name ?? '',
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

function userName(id?: string): string {
  return users.find(({ userId }) => userId === id)?.userName ?? '';
}
