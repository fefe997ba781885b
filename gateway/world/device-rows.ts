/*
 * Joins a machine's bare ids with the tables of branches, customers, catalogue and corporations
 * into the row that the archive shows. The path runs from the machine to its branch, from there to
 * the customer, and on to the demander. Nothing is stored: each call looks the names up again.
 * Service station and warranty have no table here; they are computed from the digits of the
 * machine's id.
 */
import type { DeviceArchiveRecord } from '../../src/app/device/device-archive.ts';
import { areaPath } from '../../src/app/shared/pickers/area/area.ts';
import { areasTo } from './areas.ts';
import { branches } from './branches.ts';
import { brands, models, specifications } from './catalogue.ts';
import { corps } from './corps.ts';
import { customers, deviceBranches } from './customers.ts';
import { classNames, type Device } from './devices.ts';
import { userName } from './work-rows.ts';

/** Whose machine it is. */
export function customerOf({ deviceBranch }: Device) {
  // A machine whose branch is unknown has no customer either: the second search then compares with
  // undefined and finds nothing. `machineOf` relies on this lookup to tell whether a machine is
  // the demander's.
  const branch = deviceBranches.find(({ branchId }) => branchId === deviceBranch);
  return customers.find(({ customId }) => customId === branch?.customId);
}

/** A machine as the archive shows it, wherever it is listed. */
export function archiveRecord(device: Device): DeviceArchiveRecord {
  const { deviceId, serial, deviceBranch } = device;
  const branch = deviceBranches.find(({ branchId }) => branchId === deviceBranch);
  const customer = customerOf(device);
  const { provinceName, cityName, districtName } = areaPath(areasTo(branch?.district ?? ''));
  // Even ids go to the first station and odd ones to the second, so 6001 gets `branches[1]`.
  // Unlike the other lookups this one has no fallback: ids must be numeric and `branches` must
  // hold at least two entries.
  const station = branches[Number(deviceId) % 2];
  return {
    deviceId,
    serial,
    ...classNames(device.smallClass),
    specificationName: specifications.find(({ id }) => id === device.specification)?.name,
    brandName: brands.find(({ id }) => id === device.brand)?.name,
    modelName: models.find(({ id }) => id === device.model)?.name,
    deviceCode: `ZC-${deviceId}`,
    description: '大堂左侧，靠近等候区',
    customCorpName: customer?.customCorpName,
    branchName: branch?.branchName,
    provinceName,
    cityName,
    districtName,
    address: branch?.address,
    contactName: branch?.contactName,
    contactPhone: branch?.contactPhone,
    ...warrantyOf(device),
    demanderCorpName: corps.find(({ corpId }) => corpId === customer?.demanderCorp)?.shortName,
    serviceCorpName: corps.find(({ corpId }) => corpId === station.corpId)?.shortName,
    serviceBranchName: station.branchName,
    workManagerName: userName(station.managerId),
  };
}

/** Three years from the day on which it was set up; the oldest have none any more. */
export function warrantyOf({ deviceId }: Device) {
  // The last two digits decide everything. For 6005 the place is 5, which gives 06-15 in 2023 and
  // an end on 2026-06-15. Days run from 10 to 27, so the date exists in every month and year.
  const place = Number(deviceId) % 100;
  if (place % 9 === 8) return {};
  const day = `${`${(place % 12) + 1}`.padStart(2, '0')}-${10 + (place % 18)}`;
  const year = 2022 + (place % 4);
  return { warrantyStartDate: `${year}-${day}`, warrantyEndDate: `${year + 3}-${day}` };
}
