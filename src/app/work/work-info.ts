import { WorkStatus } from '../core/orders/work-order';
import type { InfoItem } from '../shared/cards/info-card';
import type { WorkDetail, WorkRow } from './work-record';

const { TO_ASSIGN, TO_CLAIM, TO_SIGN, TO_SERVICE, IN_SERVICE, TO_EVALUATE, CLOSED } = WorkStatus;

/** The key facts of a work order, in a list as above its details. */
export function workItems(work: WorkRow): InfoItem[] {
  const assigned = isOneOf(work.workStatus, TO_ASSIGN, TO_CLAIM);
  const served = isOneOf(work.workStatus, TO_SIGN, TO_SERVICE, IN_SERVICE, CLOSED);
  return [
    { icon: 'demander', text: work.demanderCorpName },
    { icon: 'code', text: work.checkWorkCode },
    {
      icon: 'customer',
      text: `${work.customCorpName} ${work.deviceBranchName ?? ''}`,
      wide: true,
      where: true,
      show: !!work.customCorpName,
    },
    { icon: 'contact', text: work.contactName },
    { icon: 'phone', text: work.contactPhone },
    { icon: 'address', text: work.address, wide: true },
    { icon: 'serviceBranch', text: work.serviceBranchName, show: assigned || served },
    {
      icon: 'engineer',
      text: assigned ? work.engineerNames : work.engineerName,
      show: assigned || served,
    },
  ];
}

/** Whether its engineer has reported it as done. */
export function isFinished({ workStatus }: Pick<WorkRow, 'workStatus'>): boolean {
  return isOneOf(workStatus, TO_EVALUATE, CLOSED);
}

/** Whether a finish that was refused has been corrected: it then waits for another check. */
export function isMended({ finishCheckStatus }: Pick<WorkRow, 'finishCheckStatus'>): boolean {
  return finishCheckStatus !== 3;
}

/** What an order was charged for the work done on site. */
export function implementFeesOf({ workFeeDetailDtoList = [] }: WorkDetail) {
  return workFeeDetailDtoList.filter(({ feeType }) => feeType === 2);
}

export function isOneOf(status: number, ...statuses: number[]): boolean {
  return statuses.includes(status);
}
