import { WorkStatus } from './work-order';

/** How many records stand in a state; both may come as text. */
export interface StatusRow {
  workStatus: number | string;
  workNumber: number | string;
}

/** How many records there are in the given states, or in all. */
export function sum(rows: readonly StatusRow[], ...statuses: number[]): number {
  return rows
    .filter(({ workStatus }) => !statuses.length || statuses.includes(Number(workStatus)))
    .reduce((total, { workNumber }) => total + Number(workNumber), 0);
}

/** How many records wait for the user, by what he has to do. */
export function ownCounts(rows: readonly StatusRow[]) {
  return {
    toDispatchNum: sum(rows, WorkStatus.TO_DISPATCH),
    toHandleNum: sum(rows, WorkStatus.TO_HANDLE),
    toAssignNum: sum(rows, WorkStatus.TO_ASSIGN),
    toClaimNum: sum(rows, WorkStatus.TO_CLAIM),
    toSignNum: sum(rows, WorkStatus.TO_SIGN),
    toServiceNum: sum(rows, WorkStatus.TO_SERVICE, WorkStatus.IN_SERVICE),
    toEvaluateNum: sum(rows, WorkStatus.TO_EVALUATE),
  };
}

export type OwnCounts = ReturnType<typeof ownCounts>;

/** The numbers of the platform's own work orders. */
export interface WorkCount extends OwnCounts {
  serviceTodoNum: number;
  attentionNum: number;
  supportNum: number;
  toFillFeeNum: number;
  rejectNum: number;
  modFileSingleFeeNum: number;
}

/** The numbers of what customers report to the maker. */
export interface RepairCount extends OwnCounts {
  serviceTodoNum: number;
}

/** The numbers of the maker's CASEs. */
export interface CaseCount extends OwnCounts {
  serviceTodoNum: number;
  modFileAtmCaseNum: number;
}
