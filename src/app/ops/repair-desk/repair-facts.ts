import { Component, computed, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { FactGroups } from '../frame/fact-groups';
import type { RepairDto } from '../frame/repair-record';
import { channelOf } from './repair-channels';
import { repairRows, type RepairPlace } from './repair-rows';

/** What is known of a repair request: `<app-repair-facts place="order" [repair]="repair" />` */
@Component({
  selector: 'app-repair-facts',
  imports: [FactGroups],
  template: `<app-fact-groups [groups]="groups()" />`,
})
export class RepairFacts {
  private readonly nav = inject(NavController);
  readonly repair = input.required<RepairDto>();
  readonly place = input<RepairPlace>('request');

  protected readonly groups = computed(() =>
    repairRows(this.repair(), this.place(), {
      openRepair: () => this.openRepair(),
      openCase: () => this.openCase(),
    }),
  );

  private openRepair(): void {
    const { id: repairId, serviceId } = this.repair();
    const page = channelOf(serviceId)?.repairView;
    if (page) void this.nav.navigateForward(page, { queryParams: { repairId, serviceId } });
  }

  private openCase(): void {
    const queryParams = { workCode: this.repair().caseId };
    void this.nav.navigateForward('/kl/work/case-detail', { queryParams });
  }
}
