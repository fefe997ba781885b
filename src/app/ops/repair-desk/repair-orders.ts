import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { NavController } from '@ionic/angular/nav-controller';
import type { RepairDetail, WorkOrderDto } from '../frame/repair-record';
import { isCancelable, isOpen } from './repair-actions';
import { channelOf } from './repair-channels';
import { sentAt } from './repair-rows';

/** Who was sent to deal with a request. */
@Component({
  selector: 'app-repair-orders',
  imports: [IonButton],
  template: `
    @for (order of orders(); track $index) {
      <article>
        <header>
          <b>[{{ $index + 1 }}]</b>
          @if (order.isCancelable) {
            <ion-button fill="clear" color="danger" (click)="endWorkOrder(order)">
              取消派工
            </ion-button>
          }
          <ion-button fill="clear" (click)="viewWork(order)">查看工单</ion-button>
        </header>
        <p>
          [{{ order.sent }}]&nbsp;&nbsp;<strong [class.open]="order.isOpen"
            >[{{ order.status }}]</strong
          >
        </p>
        <p>{{ order.bankName }}</p>
        <p class="where">{{ order.branchName }}&nbsp;&nbsp;[{{ order.executorName }}]</p>
        <p>[{{ order.taskNote }}]</p>
      </article>
    } @empty {
      <p class="empty">无关联的派工单</p>
    }
  `,
  styles: `
    article {
      padding: var(--space-1) var(--space-4) var(--space-3);
      color: var(--text-muted);
      font-size: var(--text-sm);
      line-height: 1.5;
    }

    article + article {
      border-top: 1px solid var(--ion-border-color);
    }

    header {
      display: flex;
      align-items: center;
      min-height: 44px;
    }

    b {
      flex: 1;
      color: var(--ion-text-color);
      font-size: var(--text-lg);
    }

    ion-button {
      --padding-start: 8px;
      --padding-end: 8px;
      min-height: 44px;
      margin: 0;
      font-size: var(--text-md);
    }

    ion-button:last-child {
      margin-inline-end: -8px;
    }

    article p {
      margin: 0 0 2px;
      overflow-wrap: anywhere;
    }

    .where {
      color: var(--ion-text-color);
      font-size: var(--text-md);
      font-weight: 600;
    }

    .open {
      color: var(--state-engineer);
    }
  `,
})
export class RepairOrders {
  private readonly nav = inject(NavController);
  readonly detail = input.required<RepairDetail>();

  protected readonly orders = computed(() => {
    const detail = this.detail();
    return (detail.workOrderDtoList ?? []).map((order) => ({
      ...order,
      sent: sentAt(order),
      status: detail.workStatusMap?.[`${order.workStatus}`],
      isOpen: isOpen(order),
      isCancelable: isCancelable(detail, order),
    }));
  });

  protected viewWork(order: WorkOrderDto): void {
    const page = channelOf(this.detail().repairDto?.serviceId)?.workView;
    if (page) this.open(page, order);
  }

  protected endWorkOrder(order: WorkOrderDto): void {
    this.open('/kl/work/work-cancel', order);
  }

  private open(page: string, { workOrderId }: WorkOrderDto): void {
    const { serviceId } = this.detail().repairDto ?? {};
    void this.nav.navigateForward(page, { queryParams: { workOrderId, serviceId } });
  }
}
