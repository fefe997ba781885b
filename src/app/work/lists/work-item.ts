import { Component, computed, inject, input } from '@angular/core';
import { WorkStatus } from '../../core/orders/work-order';
import { UserService } from '../../core/session/user.service';
import { InfoCard, type InfoLabel } from '../../shared/cards/info-card';
import { RecordCard } from '../../shared/cards/record-card';
import { isOneOf, workItems } from '../work-info';
import type { WorkRow } from '../work-record';
import { timeText } from '../work-texts';

const { TO_EVALUATE, CLOSED } = WorkStatus;

/** A work order in a list. */
@Component({
  selector: 'vek-work-item',
  imports: [InfoCard],
  template: `
    <app-info-card
      [heading]="work().workTypeName"
      [time]="time()"
      [labels]="labels()"
      [items]="items()"
      [lines]="lines()"
      [opens]="taps.observed"
      (tapped)="taps.next(work())"
    />
  `,
})
export class WorkItem extends RecordCard<WorkRow> {
  readonly work = input.required<WorkRow>();

  private readonly userService = inject(UserService);

  protected readonly time = computed(() => timeText(this.work().createTime));

  /** A service company sees what is to be mended in place of the state. */
  protected readonly labels = computed((): InfoLabel[] => {
    const { workStatus, workStatusName, workFeeStatus, ...checks } = this.work();
    const flags: InfoLabel[] = [];
    if (this.userService.currentCorp().serviceProvider === 'Y') {
      if (checks.finishCheckStatus === 3 || checks.feeCheckStatus === 3) {
        flags.push({ text: '不通过', state: 'flag' });
      }
      if (isOneOf(workStatus, TO_EVALUATE, CLOSED) && workFeeStatus === 1) {
        flags.push({ text: '未录入费用', state: 'flag' });
      }
    }
    return flags.length ? flags : [{ text: workStatusName, state: workStatus }];
  });

  protected readonly items = computed(() => workItems(this.work()));
}
