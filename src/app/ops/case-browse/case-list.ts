import { Component, computed, inject, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCard } from '@ionic/angular/ion-card';
import { NavController } from '@ionic/angular/nav-controller';
import { workListOf } from '../../core/orders/work-router';
import { once } from '../../core/pages/once';
import { asPage, Overlays } from '../../core/pages/overlays';
import type { PageQuery } from '../../core/pages/page-open';
import { CaseItem } from '../../shared/cards/case-item';
import { NarrowedList } from '../../shared/lists/narrowed-list';
import { PagedContent } from '../../shared/lists/paged-content';
import { RowPage } from '../../shared/lists/row-page';
import { SearchField } from '../../shared/lists/search-field';
import { PageHeader } from '../../shared/pages/page-header';
import { hasCasePage, type AtmCase, type CaseQuery } from '../frame/case-record';
import { CaseService } from '../frame/case.service';
import { KlWorkTopic } from '../frame/kl-work-topic';
import { getCaseFilterParams, type CaseFilter } from './case-filter';

/** The maker's CASEs of a list key. */
@Component({
  selector: 'app-kl-case-list',
  imports: [
    CaseItem,
    IonButton,
    IonButtons,
    IonCard,
    PagedContent,
    PageHeader,
    RowPage,
    SearchField,
  ],
  template: `
    <ion-header [pageTitle]="heading()">
      <ion-buttons slot="end">
        <ion-button (click)="openFilter()">筛选</ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content [pagedList]="workList">
      <app-search-field
        hint="可根据CASE号搜索~"
        [text]="workList.query().workCode"
        (searched)="workList.narrow({ workCode: $event })"
      />
      @for (cases of workList.pages(); track $index) {
        <app-row-page>
          @for (atmCase of cases; track atmCase.workCode) {
            <ion-card>
              <vek-case-item [atmCase]="atmCase" (click)="goToWorkDetail($event)" />
            </ion-card>
          }
        </app-row-page>
      }
    </ion-content>
  `,
})
export class CaseList {
  private readonly caseService = inject(CaseService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);

  protected readonly workList = new NarrowedList<AtmCase, CaseQuery>(
    KlWorkTopic.CasePageChanged,
    ({ workStatuses, queryScope, customId }) => ({ workStatuses, queryScope, customId }),
    (query, options, { key }) =>
      workListOf(key).everybody
        ? this.caseService.queryCase(query, options)
        : this.caseService.queryUserCase(query, options),
  );
  private readonly opened = this.workList.opened;
  /** The filter as the user last confirmed it. */
  private readonly caseFilter = linkedSignal<PageQuery, CaseFilter | undefined>({
    source: this.opened,
    computation: () => undefined,
  });
  protected readonly heading = computed(() => {
    const total = this.workList.total();
    return `${this.opened()['title'] ?? ''}\u00a0${total ? `(${total})` : ''}`;
  });

  protected readonly openFilter = once(async () => {
    const { CaseFilterModal } = await import('./case-filter-modal');
    const caseFilter = await this.overlays.openModal(
      CaseFilterModal,
      { caseFilter: this.caseFilter() },
      asPage,
    );
    if (!caseFilter) return;
    this.caseFilter.set(caseFilter);
    this.workList.narrow(getCaseFilterParams(caseFilter));
  });

  protected goToWorkDetail({ workCode }: AtmCase): void {
    if (!hasCasePage(workCode)) return;
    void this.nav.navigateForward('/kl/work/case-detail', { queryParams: { workCode } });
  }
}
