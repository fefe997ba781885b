/*
 * Seeds the tree of machine classes and three machines for each customer branch, then finds the
 * way back from a small class to its large one. The ids of the small classes are the link: the
 * machines and the catalogue's models and specifications refer to them. An id changed here must
 * change there too.
 */
import { records } from '../records.ts';
import { models, specifications } from './catalogue.ts';
import { deviceBranches } from './customers.ts';

/** A large class of machines with its small ones. */
export interface DeviceClass {
  id: string;
  name: string;
  deviceSmallClassDtoList: { id: string; name: string }[];
}

export const deviceClasses = records<DeviceClass>(() => [
  {
    id: '51',
    name: '自助设备',
    deviceSmallClassDtoList: [
      { id: '511', name: '存取款一体机' },
      { id: '512', name: '自动取款机' },
      { id: '513', name: '自助查询终端' },
    ],
  },
  {
    id: '52',
    name: '柜面设备',
    deviceSmallClassDtoList: [
      { id: '521', name: '清分机' },
      { id: '522', name: '点钞机' },
    ],
  },
  {
    id: '53',
    name: '安防设备',
    deviceSmallClassDtoList: [{ id: '531', name: '监控主机' }],
  },
]);

/** A machine in the archive. */
export interface Device {
  deviceId: string;
  serial: string;
  smallClass: string;
  /**
   * Specification, brand and model stay undefined when the catalogue has no entry for the small
   * class.
   */
  specification?: string;
  brand?: string;
  model?: string;
  deviceBranch: string;
}

/**
 * Ids advance by three for each branch, exactly the number of machines it gets; a fourth would
 * take the id of the next branch's first. At index 1 and place 2 the id is 6001 + 3 + 2 = 6006 and
 * the serial ends in 10017 + 211 + 8 = 10236.
 */
export const devices = records<Device>(() =>
  deviceBranches.flatMap(({ branchId }, index) =>
    ['511', '512', index % 2 ? '513' : '521'].map((smallClass, place) => {
      // The first model of the class supplies both brand and model, so the two agree.
      const model = models.find(({ smallClassId }) => smallClassId === smallClass);
      return {
        deviceId: `${6001 + index * 3 + place}`,
        serial: `HX6820A24${10017 + index * 211 + place * 4}`,
        smallClass,
        specification: specifications.find(({ smallClassId }) => smallClassId === smallClass)?.id,
        brand: model?.brandId,
        model: model?.id,
        deviceBranch: branchId,
      };
    }),
  ),
);

/** What the records of a machine tell of its class. */
export function classNames(smallClass?: string) {
  // Searches each large class for the small one: 512 gives 51, 自助设备 and 自动取款机.
  for (const { id, name, deviceSmallClassDtoList } of deviceClasses) {
    const small = deviceSmallClassDtoList.find((one) => one.id === smallClass);
    if (small) return { largeClassId: id, largeClassName: name, smallClassName: small.name };
  }
  // An unknown or absent class gives an empty object, so callers can spread the result without a
  // check.
  return {};
}
