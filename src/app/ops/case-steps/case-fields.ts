import { FormControl, FormGroup, type ValidatorFn } from '@angular/forms';
import type { Engineer } from '../frame/picker-records';

/** What is entered for a new CASE, and when one is changed. Times are "yyyy-MM-dd HH:mm". */
const fields = [
  'workOrderId',
  'currentTime',
  /** The station. */
  'serviceBranch',
  'serviceBranchName',
  /** The bank that was chosen; a site that was chosen before shows its own in the next two. */
  'customId',
  'bankCode',
  'bankName',
  /** The site; one that the user has typed is new and has a name alone. */
  'deviceBranch',
  'deviceBranchName',
  'isNewBranch',
  'workType',
  'workSubType',
  /** The machines: several numbers are joined by commas. */
  'modelId',
  'modelName',
  'serials',
  'deviceCodes',
  'newDeviceCode',
  'warrantyName',
  'ifBook',
  'bookTime',
  'faultTime',
  'reportTime',
  'traffic',
  'trafficNote',
  'planGoTime',
  'planArriveTime',
  'goTime',
  'signTime',
  'softUpdate',
  'softVersion',
  'spSoftVersion',
  'bvSoftVersion',
  'otherSoftVersion',
  /** The engineer whose CASE a new one is; the others are chosen. */
  'engineerId',
  'engineerName',
  'engineers',
  'engineerNames',
  'serviceRequest',
  'modNote',
] as const;

export type CaseField = (typeof fields)[number];
export type CaseValues = Record<CaseField, string | null>;
export type CaseChange = Partial<CaseValues>;
export type CaseFieldChecks = Partial<Record<CaseField, ValidatorFn[]>>;

/** What is wrong, and where. */
export interface CaseFailure {
  field: CaseField;
  text: string;
}

/** The order of the checks is that in which a submit names what is wrong. */
export function newCaseFields(checks: CaseFieldChecks) {
  const names = new Set([...(Object.keys(checks) as CaseField[]), ...fields]);
  const controls = [...names].map((name) => [
    name,
    new FormControl<string | null>(null, checks[name]),
  ]);
  return new FormGroup(
    Object.fromEntries(controls) as Record<CaseField, FormControl<string | null>>,
  );
}

/** Empties fields. */
export function without(...names: CaseField[]): CaseChange {
  return Object.fromEntries(names.map((name) => [name, null]));
}

export function engineersIn({ engineers, engineerNames }: CaseValues): Engineer[] {
  const names = engineerNames?.split(',') ?? [];
  return (engineers?.split(',') ?? [])
    .filter(Boolean)
    .map((engineerId, index) => ({ engineerId, engineerName: names[index] ?? '' }));
}
