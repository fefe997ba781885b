import { Service } from '@angular/core';
import type { CallOptions } from '../../core/server/server';
import type { Pager } from '../../core/server/server-reply';
import type { RepairQuery } from '../frame/repair-record';
import { RepairService } from '../frame/repair.service';
import { ServiceChannel } from '../frame/service-channel';

/** The requests of the bank that has a repair system of its own. */
@Service()
export class OrvbRepairService extends RepairService {
  protected override readonly serviceId = ServiceChannel.ORVB;

  override queryWork(query: RepairQuery & Pager, options?: CallOptions) {
    return super.queryWork({ ...query, serviceId: this.serviceId }, options);
  }
}
