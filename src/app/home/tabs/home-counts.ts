import { inject, Service } from '@angular/core';
import { WorkTopics } from '../../core/orders/work-order';
import { publish } from '../../core/records/topics';
import { StartupService } from '../../core/session/startup.service';
import { UserService } from '../../core/session/user.service';
import { CaseService } from '../../ops/frame/case.service';
import { RepairService } from '../../ops/frame/repair.service';
import { WendroService } from '../../work/wendro.service';

/** Published when the user works for another corporation. */
export const HomePageChanged = 'home:topic-home-page-changed';

/** The numbers on the workbench; those of the maker's module are asked for where it is in use. */
@Service()
export class HomeCounts {
  private readonly startup = inject(StartupService);
  private readonly userService = inject(UserService);
  private readonly wendro = inject(WendroService);
  private readonly cases = inject(CaseService);
  private readonly repairs = inject(RepairService);

  /** Gives whether all of them came. */
  async refresh(): Promise<boolean> {
    void this.startup.complete();
    const makers = this.userService.isKlIntegrating() ? [this.cases, this.repairs] : [];
    const came = [this.wendro, ...makers].map((counts) => counts.refreshCount());
    return (await Promise.all(came)).every(Boolean);
  }

  clear(): void {
    for (const counts of [this.wendro, this.cases, this.repairs]) counts.clearCount();
  }

  /** Renews numbers and lists, since others may have changed them. */
  renew(): void {
    for (const topic of Object.values(WorkTopics)) publish(topic);
    void this.refresh();
  }

  /** Forgets the numbers of the last corporation, and renews numbers and lists. */
  startOver(): void {
    this.clear();
    publish(HomePageChanged);
    void this.refresh();
  }
}
