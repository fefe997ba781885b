import { inject, Service } from '@angular/core';
import type { CallOptions } from '../../core/server/server';
import { finishDataItemIdList } from '../config/config-items';
import { DataConfigService } from '../config/data-config.service';
import { WorkSteps } from '../work-steps';

/** What the forms of a finish can't be shown without: the order, and what its demander asks for. */
@Service()
export class FinishNeeds {
  private readonly steps = inject(WorkSteps);
  private readonly configs = inject(DataConfigService);

  readonly load = async (
    workId: string,
    options?: CallOptions,
    items: readonly number[] = finishDataItemIdList,
  ) => {
    const [reply, config] = await Promise.all([
      this.steps.load(workId, options),
      this.configs.getDemanderConfigData(workId, items, options),
    ]);
    return reply?.data && config ? { data: { work: reply.data, config } } : undefined;
  };
}
