import { inject, Service } from '@angular/core';
import { finishDataItemIdList } from '../config/config-items';
import { DataConfigService } from '../config/data-config.service';
import { WorkSteps } from '../work-steps';

/** What the finish form can't be shown without: the order, and what its demander asks for. */
@Service()
export class FinishNeeds {
  private readonly steps = inject(WorkSteps);
  private readonly configs = inject(DataConfigService);

  readonly load = (workId: string) =>
    Promise.all([
      this.steps.load(workId),
      this.configs.getDemanderConfigData(workId, finishDataItemIdList),
    ]);
}
