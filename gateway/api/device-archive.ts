import type { Pager } from '../../src/app/core/server/server-reply.ts';
import type { DeviceArchiveQuery } from '../../src/app/device/device-archive.ts';
import { pageOf } from '../records.ts';
import { get, post, refuse, type Session } from '../router.ts';
import { demandersOf } from '../world/demanders.ts';
import { archiveRecord, customerOf, warrantyOf } from '../world/device-rows.ts';
import { classNames, devices, type Device } from '../world/devices.ts';
import { contains } from '../world/matching.ts';

/** Whatever is null or empty restricts nothing. */
post<DeviceArchiveQuery & Pager>('/api/device/device-info/query', ({ session, body }) => {
  const found = devices.filter((device) => isKnown(session, device) && fits(device, body));
  const { list, total } = pageOf(found, body);
  return { list: list.map(archiveRecord), total };
});

get('/api/device/device-info/:deviceId', ({ session, path }) => {
  const device = devices.find(({ deviceId }) => deviceId === path['deviceId']);
  return device && isKnown(session, device) ? archiveRecord(device) : refuse('设备不存在！');
});

function isKnown(session: Session, device: Device): boolean {
  const demander = customerOf(device)?.demanderCorp;
  return demandersOf(session).some(({ corpId }) => corpId === demander);
}

function fits(device: Device, query: Partial<DeviceArchiveQuery>): boolean {
  const customer = customerOf(device);
  const wanted = [
    [query.demanderCorp, customer?.demanderCorp],
    [query.customId, customer?.customId],
    [query.branchId, device.deviceBranch],
    [query.largeClassId, classNames(device.smallClass).largeClassId],
    [query.smallClassId, device.smallClass],
    [query.brandId, device.brand],
    [query.modelId, device.model],
  ];
  const { serial, warrantyEndDateStart: from, warrantyEndDateEnd: to } = query;
  const { warrantyEndDate: end = '' } = warrantyOf(device);
  return (
    wanted.every(([asked, found]) => !asked || asked === found) &&
    contains(device.serial, serial) &&
    (!from || end >= from) &&
    (!to || (!!end && end <= to))
  );
}
