import type { FoundDevice } from '../../src/app/work/form/found-device.ts';
import { post } from '../router.ts';
import { areasTo } from '../world/areas.ts';
import { brands, models } from '../world/catalogue.ts';
import { deviceBranches } from '../world/customers.ts';
import { demanderOf } from '../world/demanders.ts';
import { customerOf } from '../world/device-rows.ts';
import { classNames, devices, type Device } from '../world/devices.ts';

interface DeviceQuery {
  demanderCorp: string;
  serial: string;
  smallClassId: string;
  specification: string;
  brandId: string;
  modelId: string;
  customId: string;
  branchId: string;
}

/**
 * The machine that fits all that the caller knows of it. An id "0", of something that he has just
 * typed, fits none.
 */
post<DeviceQuery>('/api/device/device-info/findByWhere', ({ session, body }) => {
  const { serial, smallClassId, specification, brandId, modelId, customId, branchId } = body;
  const demanderCorp = demanderOf(session, body.demanderCorp);
  const device = devices.find((one) => {
    const customer = customerOf(one);
    const wanted = [
      [demanderCorp, customer?.demanderCorp],
      [serial, one.serial],
      [smallClassId, one.smallClass],
      [specification, one.specification],
      [brandId, one.brand],
      [modelId, one.model],
      [customId, customer?.customId],
      [branchId, one.deviceBranch],
    ];
    return wanted.every(([asked, found]) => !asked || asked === found);
  });
  return serial && device ? found(device, demanderCorp) : null;
});

function found(device: Device, demanderCorp: string): FoundDevice {
  const { deviceId, serial, smallClass, brand, model } = device;
  return {
    deviceId,
    serial,
    demanderCorp,
    smallClassId: smallClass,
    ...classNames(smallClass),
    brandId: brand,
    brandName: brands.find(({ id }) => id === brand)?.name,
    modelId: model,
    modelName: models.find(({ id }) => id === model)?.name,
    ...customerOf(device),
    ...placeOf(device),
  };
}

function placeOf({ deviceBranch }: Device): Partial<FoundDevice> {
  const branch = deviceBranches.find(({ branchId }) => branchId === deviceBranch);
  const areas = areasTo(branch?.district ?? '');
  return { ...branch, districtName: areas.map(({ label }) => label).join('') };
}
