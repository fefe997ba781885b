import { inject, Service } from '@angular/core';
import { publish } from '../../core/topics';
import { UserService } from '../../core/user.service';
import { CaseService } from '../../ops/frame/case.service';
import { RepairService } from '../../ops/frame/repair.service';
import { WendroService } from '../../work/wendro.service';

/** Published when the user works for another corporation. */
export const HomePageChanged = 'home:topic-home-page-changed';

/** The numbers on the workbench; those of the maker's module are asked for where it is in use. */
@Service()
export class HomeCounts {
  private readonly userService = inject(UserService);
  private readonly wendro = inject(WendroService);
  private readonly cases = inject(CaseService);
  private readonly repairs = inject(RepairService);

  refresh(): void {
    void this.wendro.refreshCount();
    for (const counts of [this.cases, this.repairs]) {
      if (this.userService.isKlIntegrating()) void counts.refreshCount();
      else counts.clearCount();
    }
  }

  /** For another corporation: the lists too. */
  startOver(): void {
    publish(HomePageChanged);
    this.refresh();
  }
}
