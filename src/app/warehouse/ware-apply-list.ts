import { Component, inject, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCard } from '@ionic/angular/ion-card';
import { NavController } from '@ionic/angular/nav-controller';
import { once } from '../core/pages/once';
import { asPage, Overlays } from '../core/pages/overlays';
import { WareApplyItem } from '../shared/cards/ware-apply-item';
import { NarrowedList } from '../shared/lists/narrowed-list';
import { PagedContent } from '../shared/lists/paged-content';
import { RowPage } from '../shared/lists/row-page';
import { PageHeader } from '../shared/pages/page-header';
import { WareApplyTopics, type WareApplyDto, type WareApplyQuery } from './ware-apply';
import { getWareApplyFilterParams, newWareApplyFilter } from './ware-apply-filter';
import { WareApplyService } from './ware-apply.service';

/** The requests for spare parts: those of one work order, or the user's own. */
@Component({
  selector: 'app-ware-apply-list',
  imports: [IonButton, IonButtons, IonCard, PagedContent, PageHeader, RowPage, WareApplyItem],
  template: `
    <ion-header pageTitle="物料申请列表">
      <ion-buttons slot="end">
        <ion-button (click)="openFilter()">筛选</ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content [pagedList]="wareApplyList">
      @for (applies of wareApplyList.pages(); track $index) {
        <app-row-page>
          @for (apply of applies; track apply.id) {
            <ion-card>
              <vek-ware-apply-item [wareApply]="apply" (click)="goToWareApplyDetail($event)" />
            </ion-card>
          }
        </app-row-page>
      }
    </ion-content>
  `,
})
export class WareApplyList {
  private readonly service = inject(WareApplyService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);

  protected readonly wareApplyList = new NarrowedList<WareApplyDto, WareApplyQuery>(
    WareApplyTopics.ListPageChanged,
    ({ workId }) => ({ workId: Number(workId) > 0 ? workId : undefined }),
    (query, options) => this.service.queryList(query, options),
  );
  private readonly wareApplyFilter = linkedSignal({
    source: this.wareApplyList.opened,
    computation: newWareApplyFilter,
  });

  protected readonly openFilter = once(async () => {
    const { WareApplyFilterModal } = await import('./ware-apply-filter-modal');
    const wareApplyFilter = await this.overlays.openModal(
      WareApplyFilterModal,
      { wareApplyFilter: this.wareApplyFilter() },
      asPage,
    );
    if (!wareApplyFilter) return;
    this.wareApplyFilter.set(wareApplyFilter);
    this.wareApplyList.narrow(getWareApplyFilterParams(wareApplyFilter));
  });

  protected goToWareApplyDetail({ id }: WareApplyDto): void {
    void this.nav.navigateForward('/wms/ware-apply-view', { queryParams: { id } });
  }
}
