import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { toMinute } from '../../core/utils';
import { InfoCard, type InfoItem, type InfoLabel } from './info-card';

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
      (tapped)="click.emit(atmCase())"
    />
  `,
})
export class CaseItem<Case extends AtmCase> {
  readonly atmCase = input.required<Case>();
  readonly lines = input(false, { transform: booleanAttribute });
  readonly click = output<Case>();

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
