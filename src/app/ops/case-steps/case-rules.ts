import type { Option } from '../../shared/rows/option';
import { softwares, type WarrantyStatus } from '../frame/case-lookups';
import { isInArchive } from '../frame/machine-choice';
import { optionsOf, type TextMap } from '../frame/options';
import { without, type CaseChange, type CaseField, type CaseValues } from './case-fields';

// What one field of a CASE does to the others.

/** The differences between the form of a new CASE and that of its modification. */
export interface CaseFormKind {
  isNew: boolean;
  /** What 硬件改造 asks for until its sub-type is known. */
  retrofitRequest: string;
  /** What a type asks for that has no text of its own; left out: what is there stays. */
  otherRequest?: string;
  /** What goes with any type but 软件升级. */
  withoutUpgrade: CaseChange;
  /** Whether the request follows the choice of an upgrade. */
  upgradeSetsRequest: boolean;
  /** What belonged to another customer, and to another site. */
  ofCustomer: CaseChange;
  ofSite: CaseChange;
  /** With which fields the versions on offer change. */
  versionsFollow: readonly CaseField[];
  /** What is offered where there is no version. */
  noVersion: Option<string>[];
  /** The choices of a map, in their order. */
  options: (map?: TextMap | null) => Option<string>[];
  /** In which form the lists are asked for. */
  sends: 'postForm' | 'postParts';
}

const noMachines = without('modelId', 'modelName', 'serials', 'deviceCodes', 'warrantyName');
const noSite = without('deviceBranch', 'deviceBranchName', 'isNewBranch');
const noVersions = without(...softwares);

export const newCase: CaseFormKind = {
  isNew: true,
  retrofitRequest: '硬件改造',
  otherRequest: '',
  withoutUpgrade: { softUpdate: 'N', ...noVersions },
  upgradeSetsRequest: true,
  ofCustomer: { ...noSite, ...noMachines },
  ofSite: noMachines,
  versionsFollow: ['softUpdate'],
  noVersion: [{ value: '', label: '无' }],
  options: optionsOf,
  sends: 'postForm',
};

export const changedCase: CaseFormKind = {
  isNew: false,
  retrofitRequest: '硬件改造(冠字号改造)',
  withoutUpgrade: {},
  upgradeSetsRequest: false,
  ofCustomer: { ...noSite, ...without('softVersion', 'spSoftVersion', 'otherSoftVersion') },
  ofSite: {},
  versionsFollow: ['softUpdate', 'bankCode', 'modelId'],
  noVersion: [],
  // Numbers in their own order.
  options: (map) => Object.entries(map ?? {}).map(([value, label]) => ({ value, label })),
  sends: 'postParts',
};

/** Another station has other customers. */
export const ofServiceBranch: CaseChange = {
  ...without('customId', 'bankCode', 'bankName'),
  ...newCase.ofCustomer,
};

export function changeType(values: CaseValues, kind: CaseFormKind): CaseChange {
  const isUpgrade = values.workType === '软件升级';
  const change: CaseChange = {
    workSubType: null,
    ...(isUpgrade ? { softUpdate: 'Y' } : kind.withoutUpgrade),
  };
  return { ...change, ...changeRepairDesc({ ...values, ...change }, kind) };
}

/** `name`: that of the chosen sub-type. */
export function changeSubType({ workType }: CaseValues, name?: string): CaseChange {
  return workType === '硬件改造' && name ? { serviceRequest: `${workType}(${name})` } : {};
}

export function changeSoftUpdate(values: CaseValues, kind: CaseFormKind): CaseChange {
  return kind.upgradeSetsRequest ? changeRepairDesc(values, kind) : {};
}

/** For a new CASE; `now`: the server's time, at which an engineer on the spot has arrived. */
export function changeTraffic(
  { traffic, trafficNote }: CaseValues,
  now: string | null,
): CaseChange {
  return {
    trafficNote: traffic === 'B' ? trafficNote : null,
    signTime: traffic === 'H' ? now : null,
  };
}

/** An engineer who is already there has neither a way nor a plan. */
export function arrivedAtOnce({ traffic, signTime }: CaseValues): CaseChange {
  return traffic === 'H' && signTime
    ? { planGoTime: signTime, planArriveTime: signTime, goTime: signTime }
    : {};
}

/** What a type asks for by itself. */
const requests: Readonly<Record<string, string | undefined>> = {
  PM: 'PM、巡检',
  安装: '装机',
  软件升级: '软件升级',
  查账: '查账',
  其他: '其他',
  物理到位: '物理到位',
  巡检: '巡检',
  检修检查: '检修检查',
  设备交接: '设备交接',
};

function changeRepairDesc({ workType, softUpdate }: CaseValues, kind: CaseFormKind): CaseChange {
  const type = workType ?? '';
  const isUpgrade = softUpdate === 'Y' && !['PM', '安装'].includes(type);
  const other = type === '硬件改造' ? kind.retrofitRequest : kind.otherRequest;
  const serviceRequest = isUpgrade ? requests['软件升级'] : (requests[type] ?? other);
  return serviceRequest === undefined ? {} : { serviceRequest };
}

/** Whether a request is one that follows from a type, and nobody's own words. */
export function isProposed(request: string | null): boolean {
  return (
    !request || Object.values(requests).includes(request) || /^硬件改造(\(.*\))?$/.test(request)
  );
}

/** While a machine is being installed its warranty can be chosen; this is what is proposed. */
export function proposedWarranty(workType: string | null): string | undefined {
  if (!workType || isInArchive(workType)) return undefined;
  return workType === '设备交接' ? '委保' : '保内';
}

/** The states of a warranty that a new CASE offers, and the one that its machines are in. */
export function warrantyChoice(
  workType: string | null,
  state: string,
  states: readonly WarrantyStatus[],
): { offered: readonly WarrantyStatus[]; chosen: string | null } {
  const proposed = proposedWarranty(workType);
  const known = states.filter(({ id }) => id === (state || proposed)).slice(0, 1);
  return { offered: proposed ? states : known, chosen: known.at(0)?.id ?? null };
}

/** Whether an upgrade is asked for of which no version was chosen. */
export function lacksVersion(values: CaseValues): boolean {
  return (
    (values.workType === '软件升级' || values.softUpdate === 'Y') &&
    !softwares.some((software) => values[software])
  );
}
