import { Component, computed, input } from '@angular/core';
import { toMinute } from '../../core/texts/utils';
import { InfoCard, type InfoItem, type InfoLabel } from './info-card';
import { RecordCard } from './record-card';

/** What the card reads of a maintenance case. */
export interface AtmCase {
  workCode?: string;
  workTypeName?: string;
  workStatusName?: string;
  sysCreateTime?: string;
  customName?: string;
  deviceBranchName?: string;
  serviceBranchName?: string;
  engineerNames?: string;
  modelName?: string;
  /** Several numbers are joined with commas. */
  serial?: string;
}

export function caseLabel({ workStatusName }: AtmCase): InfoLabel {
  return { text: workStatusName, state: workStatusName === '开启' ? 70 : 90 };
}

@Component({
  selector: 'vek-case-item',
  imports: [InfoCard],
  template: `
    <app-info-card
      [heading]="atmCase().workTypeName"
      [items]="items()"
      [labels]="labels()"
      [lines]="lines()"
      [opens]="taps.observed"
      (tapped)="taps.next(atmCase())"
    />
  `,
})
export class CaseItem<Case extends AtmCase> extends RecordCard<Case> {
  readonly atmCase = input.required<Case>();

  protected readonly labels = computed(() => [caseLabel(this.atmCase())]);

  protected readonly items = computed((): InfoItem[] => {
    const row = this.atmCase();
    const customer = !!row.customName;
    const device = !!row.modelName && !!row.serial;
    return [
      { icon: 'code', text: row.workCode },
      { icon: 'time', text: toMinute(row.sysCreateTime) },
      { icon: 'customer', text: row.customName, where: true, show: customer },
      { icon: 'deviceBranch', text: row.deviceBranchName, where: true, show: customer },
      { icon: 'serviceBranch', text: row.serviceBranchName },
      { icon: 'engineer', text: row.engineerNames },
      { icon: 'model', text: row.modelName, show: device },
      { icon: 'serial', text: row.serial, show: device },
    ];
  });
}
