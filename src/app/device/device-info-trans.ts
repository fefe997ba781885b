import { Service } from '@angular/core';
import type { DeviceArchiveQuery, DeviceArchiveRecord } from './device-archive';

/** What the archive's screens hand to the next one. */
@Service()
export class DeviceInfoTrans {
  query: DeviceArchiveQuery = {};
  device?: DeviceArchiveRecord;
}
