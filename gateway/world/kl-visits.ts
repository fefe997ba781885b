import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import { dayOf, hour, startOf } from './days.ts';
import { siteOf } from './kl-banks.ts';
import { cases, type Case } from './kl-cases.ts';
import { machines, type Machine } from './kl-machines.ts';
import { stations } from './kl-staff.ts';
import { userName } from './work-rows.ts';

export type VisitKind = 'install' | 'update' | 'maintain' | 'pm';

/** What was done at a machine: with a closed CASE, or long before those that are kept. */
export interface Visit {
  recordId: string;
  kind: VisitKind;
  machine: Machine;
  /** "yyyy-MM-dd HH:mm" */
  startTime: string;
  endTime: string;
  engineerName: string;
  /** The CASE. */
  one?: Case;
}

/** A CASE can be of several kinds. */
const kinds: Record<VisitKind, (one: Case) => boolean> = {
  install: ({ workTypeName }) => workTypeName === '安装',
  update: ({ softUpdate, hasCaseResistVersion }) =>
    softUpdate === 'Y' || hasCaseResistVersion === 'true',
  maintain: ({ workTypeName }) => workTypeName === '维护',
  pm: ({ workTypeName }) => workTypeName === 'PM',
};

export function isAbout({ serial, modelId }: Case, machine: Machine): boolean {
  return modelId === machine.deviceModel && serial.split(',').includes(machine.serial);
}

/** The newest first. */
export function visitsTo(machine: Machine, ...wanted: VisitKind[]): Visit[] {
  const ofCases = cases
    .filter((one) => one.workStatus === WorkStatus.CLOSED && isAbout(one, machine))
    .flatMap((one) =>
      wanted.filter((kind) => kinds[kind](one)).map((kind) => visitOf(machine, kind, one)),
    );
  return [...ofCases, ...earlierVisits(machine, wanted)].sort((one, other) =>
    other.endTime.localeCompare(one.endTime),
  );
}

export function findVisit(recordId = '', kind: VisitKind): Visit | undefined {
  for (const machine of machines) {
    const found = visitsTo(machine, kind).find((visit) => visit.recordId === recordId);
    if (found) return found;
  }
  return undefined;
}

function visitOf(machine: Machine, kind: VisitKind, one: Case): Visit {
  const { workCode, startTime = '', endTime = '', engineers } = one;
  const engineerName = engineers.split(',').map(userName).join();
  return { recordId: workCode, kind, machine, startTime, endTime, engineerName, one };
}

/** Installed, updated after three months, looked after twice a year. */
function earlierVisits(machine: Machine, wanted: VisitKind[]): Visit[] {
  const installed = startOf(machine.installDate);
  const station = siteOf(machine.deviceBranch)?.serviceBranch;
  const [engineer] = stations.find(({ branchId }) => branchId === station)?.engineers ?? [];
  const days: [kind: VisitKind, after: number][] = [
    ['install', 0],
    ['update', 90],
    ...Array.from({ length: 9 }, (_, index): [VisitKind, number] => ['pm', (index + 1) * 182]),
  ];
  return days
    .map(([kind, after]) => ({ kind, time: installed + after * 24 * hour }))
    .filter(({ kind, time }) => wanted.includes(kind) && time < Date.now() - 30 * 24 * hour)
    .map(({ kind, time }) => {
      const day = dayOf(time);
      return {
        recordId: `${day.replaceAll('-', '')}${machine.serial.slice(-6)}`,
        kind,
        machine,
        startTime: `${day} 09:30`,
        endTime: `${day} 11:10`,
        engineerName: userName(engineer),
      };
    });
}
