import { Component, computed, input } from '@angular/core';
import { InfoCard, type InfoItem, type InfoLabel } from './info-card';
import { RecordCard } from './record-card';

/** What the card reads of a bank's repair request. */
export interface RepairListRow {
  /** The request's number on the platform. */
  id?: string | number;
  /** The channel: "1" the bank customer's own, "2" online repair. */
  serviceId?: string;
  /** The bank's own number for it. */
  appNo?: string;
  appTypeName?: string;
  serTypeName?: string;
  bxAppStatus?: string | number;
  bxAppStatusName?: string;
  reportTime?: string;
  adminValue?: string;
  bankName?: string;
  branchName?: string;
  /** The machine's terminal number. */
  num?: string;
  managerName?: string;
  content?: string;
}

/** A request's states as those of an order, for their colours. */
const states: Record<string, number> = { 1: 30, 2: 40, 3: 50, 4: 90, 5: 100, 6: 110 };

export function repairLabel({ bxAppStatus, bxAppStatusName }: RepairListRow): InfoLabel {
  return { text: bxAppStatusName, state: states[`${bxAppStatus}`] ?? 20 };
}

@Component({
  selector: 'vek-repair-item',
  imports: [InfoCard],
  template: `
    <app-info-card
      [heading]="heading()"
      [items]="items()"
      [labels]="labels()"
      [lines]="lines()"
      [opens]="taps.observed"
      (tapped)="taps.next(repair())"
    />
  `,
})
export class RepairItem<Repair extends RepairListRow> extends RecordCard<Repair> {
  readonly repair = input.required<Repair>();

  protected readonly heading = computed(() => {
    const { appTypeName = '', serTypeName } = this.repair();
    return serTypeName ? `${appTypeName}(${serTypeName})` : appTypeName;
  });

  protected readonly labels = computed(() => [repairLabel(this.repair())]);

  protected readonly items = computed((): InfoItem[] => {
    const row = this.repair();
    const bankChannel = `${row.serviceId}` === '1';
    const content = row.content ?? '';
    return [
      { icon: 'code', text: row.id },
      { icon: 'time', text: row.reportTime },
      { icon: 'code', text: row.appNo, show: bankChannel },
      { icon: 'address', text: row.adminValue, show: bankChannel },
      { icon: 'customer', text: row.bankName, where: true },
      { icon: 'deviceBranch', text: row.branchName, where: true },
      { icon: 'serial', text: row.num },
      { icon: 'contact', text: row.managerName },
      {
        icon: 'request',
        text: content.length > 100 ? `${content.slice(0, 100)}...` : content,
        wide: true,
        show: !!content,
      },
    ];
  });
}
