import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCard } from '@ionic/angular/ion-card';
import { NavController } from '@ionic/angular/nav-controller';
import { once } from '../core/once';
import { Overlays } from '../core/overlays';
import { onPageOpen } from '../core/page-open';
import { PagedList } from '../core/paged-list';
import { onTopic } from '../core/topics';
import { WareApplyItem } from '../shared/cards/ware-apply-item';
import { PageHeader } from '../shared/page-header';
import { PagedContent } from '../shared/paged-content';
import { RowPage } from '../shared/row-page';
import { WareApplyTopics, type WareApplyDto, type WareApplyQuery } from './ware-apply';
import { getWorkFilterParams, newWareApplyFilter } from './ware-apply-filter';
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

  private workId?: string;
  private wareApplyFilter = newWareApplyFilter();
  /** As it was when the user last confirmed the filter. */
  private filtered: WareApplyQuery = {};

  protected readonly wareApplyList = new PagedList<WareApplyDto>((pager, options) =>
    this.service.queryList({ workId: this.workId, ...this.filtered, ...pager }, options),
  );

  constructor() {
    onPageOpen(({ workId }) => {
      this.workId = Number(workId) > 0 ? workId : undefined;
      this.wareApplyFilter = newWareApplyFilter();
      this.filtered = {};
      this.wareApplyList.clear();
    });
    // Quietly: it happens while another page stands in front.
    onTopic(WareApplyTopics.ListPageChanged, () => this.wareApplyList.reload());
  }

  /** Also when the user comes back from a request. */
  ionViewDidEnter(): void {
    void this.wareApplyList.reload({ tell: true });
  }

  protected readonly openFilter = once(async () => {
    const { WareApplyFilterModal } = await import('./ware-apply-filter-modal');
    const wareApplyFilter = await this.overlays.openModal(
      WareApplyFilterModal,
      { wareApplyFilter: this.wareApplyFilter },
      { animated: false, showBackdrop: false },
    );
    if (!wareApplyFilter) return;
    this.wareApplyFilter = wareApplyFilter;
    this.filtered = getWorkFilterParams(wareApplyFilter);
    await this.wareApplyList.reload({ clear: true, tell: true });
  });

  protected goToWareApplyDetail({ id }: WareApplyDto): void {
    void this.nav.navigateForward('/wms/ware-apply-view', { queryParams: { id } });
  }
}
