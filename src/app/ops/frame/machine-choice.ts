import { normalSerials, serialsIn } from '../../core/forms/entered-texts';
import type { CaseDevice } from './picker-records';

/** A machine at a site; "无" stands for a number that it lacks. */
export interface SiteMachine {
  /** The model's id. */
  deviceModel: string;
  deviceModelName: string;
  serial: string;
  deviceCode: string;
}

/** The machines chosen so far: their model, and their numbers in the same order. */
export interface MachineChoice {
  modelId: string;
  serials: string;
  deviceCodes: string;
}

/** Whether the choice has the machine: its two numbers at the same place. */
export function hasMachine(choice: MachineChoice, machine: SiteMachine): boolean {
  return placeOf(choice, machine) >= 0;
}

/** Adds a machine. Numbers that were typed into only one of the fields are replaced. */
export function addMachine(choice: MachineChoice, machine: SiteMachine): MachineChoice {
  const { deviceModel: modelId, serial, deviceCode } = machine;
  const { serials, deviceCodes } = choice;
  if (hasMachine(choice, machine)) return choice;
  return serials && deviceCodes
    ? { modelId, serials: `${serials},${serial}`, deviceCodes: `${deviceCodes},${deviceCode}` }
    : { modelId, serials: serial, deviceCodes: deviceCode };
}

export function removeMachine(choice: MachineChoice, machine: SiteMachine): MachineChoice {
  const place = placeOf(choice, machine);
  if (place < 0) return choice;
  const without = (text: string) =>
    serialsIn(text)
      .filter((_, index) => index !== place)
      .join();
  const { serials, deviceCodes } = choice;
  return { ...choice, serials: without(serials), deviceCodes: without(deviceCodes) };
}

function placeOf({ modelId, serials, deviceCodes }: MachineChoice, machine: SiteMachine): number {
  if (modelId !== machine.deviceModel || !serials || !deviceCodes) return -1;
  const codes = serialsIn(deviceCodes);
  return serialsIn(serials).findIndex(
    (serial, index) => serial === machine.serial && codes[index] === machine.deviceCode,
  );
}

/** Typed numbers as they are kept; undefined when one is too long. */
export function enteredNumbers(text: string): string | undefined {
  const numbers = normalSerials(text).trim();
  return numbers.split(',').some((number) => number.trim().length > 30) ? undefined : numbers;
}

export function isPaired({ serials = '', deviceCodes = '' }: CaseDevice): boolean {
  return serialsIn(serials).length === serialsIn(deviceCodes).length;
}

/** Whether the archive can know the machines: not while they are being installed. */
export function isInArchive(workType: string): boolean {
  return !workType.includes('安装') && workType !== '物理到位' && workType !== '设备交接';
}

/** Whether a text names machines, and not only says that there are none. */
export function namesMachines(numbers: string): boolean {
  return !['', '*', '**', '无'].includes(numbers);
}
