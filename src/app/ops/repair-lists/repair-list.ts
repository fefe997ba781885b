import { Component, computed, inject, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCard } from '@ionic/angular/ion-card';
import { NavController } from '@ionic/angular/nav-controller';
import { workListOf } from '../../core/orders/work-router';
import { once } from '../../core/pages/once';
import { asPage, Overlays } from '../../core/pages/overlays';
import { RepairItem } from '../../shared/cards/repair-item';
import { NarrowedList } from '../../shared/lists/narrowed-list';
import { PagedContent } from '../../shared/lists/paged-content';
import { RowPage } from '../../shared/lists/row-page';
import { SearchField } from '../../shared/lists/search-field';
import { PageHeader } from '../../shared/pages/page-header';
import { KlWorkTopic } from '../frame/kl-work-topic';
import type { RepairDto, RepairQuery } from '../frame/repair-record';
import { RepairService } from '../frame/repair.service';
import { channelOf } from '../repair-desk/repair-channels';
import { getRepairFilterParams, newRepairFilter } from './repair-filter';

/** The repair requests of a list key, from one channel or both. */
@Component({
  selector: 'app-kl-repair-list',
  imports: [
    IonButton,
    IonButtons,
    IonCard,
    PagedContent,
    PageHeader,
    RepairItem,
    RowPage,
    SearchField,
  ],
  template: `
    <ion-header [pageTitle]="heading()">
      <ion-buttons slot="end">
        <ion-button (click)="openFilter()">筛选</ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content [pagedList]="repairList">
      <app-search-field
        hint="可根据报修单号/工单号搜索~"
        [text]="repairList.query().quickQueryFilter"
        (searched)="repairList.narrow({ quickQueryFilter: $event })"
      />
      @for (repairs of repairList.pages(); track $index) {
        <app-row-page>
          @for (repair of repairs; track repair.id) {
            <ion-card><vek-repair-item [repair]="repair" (click)="view($event)" /></ion-card>
          }
        </app-row-page>
      }
    </ion-content>
  `,
})
export class RepairList {
  private readonly repairService = inject(RepairService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);

  protected readonly repairList = new NarrowedList<RepairDto, RepairQuery>(
    KlWorkTopic.RepairListPageChanged,
    ({ workStatuses, queryScope, serviceId }) => ({ workStatuses, queryScope, serviceId }),
    (query, options, { key }) =>
      workListOf(key).everybody
        ? this.repairService.queryWork({ ...query, forAssignees: '1' }, options)
        : this.repairService.queryUserWork(query, options),
  );
  private readonly opened = this.repairList.opened;
  private readonly repairFilter = linkedSignal({
    source: this.opened,
    computation: newRepairFilter,
  });
  protected readonly heading = computed(() => {
    const total = this.repairList.total();
    return `${this.opened()['title'] ?? ''}\u00a0${total ? `(${total})` : ''}`;
  });

  protected readonly openFilter = once(async () => {
    const { RepairFilterModal } = await import('./repair-filter-modal');
    const { key, workStatuses = null } = this.opened();
    const hasWorkStatus = workListOf(key).stateFilter?.includes('repair');
    this.repairFilter().patchValue({ workStatuses });
    const repairFilter = await this.overlays.openModal(
      RepairFilterModal,
      { repairFilter: this.repairFilter(), hasWorkStatus },
      asPage,
    );
    if (!repairFilter) return;
    this.repairFilter.set(repairFilter);
    this.repairList.narrow(getRepairFilterParams(repairFilter));
  });

  protected view({ id: repairId, serviceId }: RepairDto): void {
    const page = channelOf(serviceId)?.repairView;
    if (page) void this.nav.navigateForward(page, { queryParams: { repairId, serviceId } });
  }
}
