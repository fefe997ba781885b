import { inject, Service } from '@angular/core';
import type { CallOptions } from '../../core/server/server';
import { finishDataItemIdList } from '../config/config-items';
import { DataConfigService } from '../config/data-config.service';
import { WorkSteps } from '../work-steps';

/** What the finish form can't be shown without: the order, and what its demander asks for. */
@Service()
export class FinishNeeds {
  private readonly steps = inject(WorkSteps);
  private readonly configs = inject(DataConfigService);

  readonly load = async (workId: string, options?: CallOptions) => {
    const [reply, config] = await Promise.all([
      this.steps.load(workId, options),
      this.configs.getDemanderConfigData(workId, finishDataItemIdList, options),
    ]);
    return reply?.data && config && { work: reply.data, config };
  };
}
