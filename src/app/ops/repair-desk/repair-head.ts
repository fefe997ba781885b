import { Component, computed, input } from '@angular/core';
import { InfoCard, type InfoItem } from '../../shared/cards/info-card';
import { repairLabel } from '../../shared/cards/repair-item';
import type { RepairDto } from '../frame/repair-record';

/** Which request a page is about, for the card at its top. */
@Component({
  selector: 'app-repair-head',
  imports: [InfoCard],
  template: `<app-info-card [heading]="heading()" [labels]="labels()" [items]="items()" />`,
})
export class RepairHead {
  readonly repair = input.required<RepairDto>();

  protected readonly heading = computed(() => {
    const { appTypeName = '', serTypeName = '' } = this.repair();
    return `${appTypeName} ${serTypeName}`;
  });
  protected readonly labels = computed(() => [repairLabel(this.repair())]);
  protected readonly items = computed((): InfoItem[] => {
    const { id, reportTime, bankName, branchName } = this.repair();
    return [
      { icon: 'code', text: id, show: !!id },
      { icon: 'time', text: reportTime, show: !!id },
      { icon: 'customer', text: bankName, where: true, show: !!bankName },
      { icon: 'deviceBranch', text: branchName, where: true, show: !!bankName },
    ];
  });
}
