import { records } from '../records.ts';
import { brands, models } from './catalogue.ts';
import { dayOf, hour, seededAt } from './days.ts';
import { sites } from './kl-banks.ts';
import { makerCorp } from './kl-staff.ts';

/** A bank machine that the maker services; its serial number and its model identify it. */
export interface Machine {
  serial: string;
  /** A `modelId`. */
  deviceModel: string;
  /** The terminal number; some have none yet. */
  deviceCode?: string;
  /** The site's id. */
  deviceBranch: string;
  installDate: string;
  /** "保内" or "委保". */
  warrantyStatus: string;
  /** "Y": a lamp can be fitted. */
  lightingLamp: 'Y' | 'N';
  softVersion: string;
  spSoftVersion: string;
  bvSoftVersion: string;
  otherSoftVersion: string;
}

export interface MachineModel {
  modelId: string;
  modelName: string;
  corpId: string;
  brandName: string;
}

/** The cash machines of the catalogue that bear the maker's brand. */
export const machineModels: readonly MachineModel[] = models
  .filter(({ brandId, smallClassId }) => brandId === '62' && smallClassId < '520')
  .map(({ id, name, brandId }) => ({
    modelId: id,
    modelName: name,
    corpId: makerCorp,
    brandName: brands.find((brand) => brand.id === brandId)?.name ?? '',
  }));

/** Two or three at each site. */
export const machines = records<Machine>(() =>
  sites.flatMap(({ branchId }, index) =>
    Array.from({ length: 2 + (index % 2) }, (_, place): Machine => {
      const number = index * 3 + place;
      return {
        serial: `KV${22 + (number % 4)}A${100137 + number * 7}`,
        deviceModel: machineModels[(number >> 1) % machineModels.length].modelId,
        deviceCode: number % 11 === 10 ? undefined : `A${5701001 + number}`,
        deviceBranch: branchId,
        installDate: dayOf(seededAt - (200 + ((number * 37) % 1500)) * 24 * hour),
        warrantyStatus: number % 3 ? '委保' : '保内',
        lightingLamp: number % 4 ? 'Y' : 'N',
        softVersion: `V3.${number % 4}.2`,
        spSoftVersion: `SP2.${number % 3}`,
        bvSoftVersion: `BV1.${number % 5}`,
        otherSoftVersion: '',
      };
    }),
  ),
);

/** Numbers of machines as they are kept, joined by commas: however somebody types one, it stays the same. */
export function numbersIn(typed?: string | null): string {
  return (typed ?? '')
    .toUpperCase()
    .split(',')
    .map((number) => number.trim())
    .join();
}

/** Whether it is one: "无" stands for a number that a machine lacks. */
export function isNumber(number: string): boolean {
  return !['', '无'].includes(number);
}

export function modelOf(id?: string): MachineModel | undefined {
  return machineModels.find(({ modelId }) => modelId === id);
}

export function machinesAt(site: string): Machine[] {
  return machines.filter(({ deviceBranch }) => deviceBranch === site);
}
