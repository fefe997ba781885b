import { Component, computed, inject, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCard } from '@ionic/angular/ion-card';
import { NavController } from '@ionic/angular/nav-controller';
import { AuditResult, WorkTopics } from '../../core/orders/work-order';
import { type ListCriteria, workListOf } from '../../core/orders/work-router';
import { once } from '../../core/pages/once';
import { asPage, Overlays } from '../../core/pages/overlays';
import type { PageQuery } from '../../core/pages/page-open';
import { NarrowedList } from '../../shared/lists/narrowed-list';
import { PagedContent } from '../../shared/lists/paged-content';
import { RowPage } from '../../shared/lists/row-page';
import { SearchField } from '../../shared/lists/search-field';
import { PageHeader } from '../../shared/pages/page-header';
import { WendroService } from '../wendro.service';
import type { WorkQuery, WorkRow } from '../work-record';
import { getWorkFilterParams, newWorkFilter } from './work-filter';
import { WorkItem } from './work-item';

/** The work orders of a list key, or those of one device. */
@Component({
  selector: 'app-wendro-list',
  imports: [
    IonButton,
    IonButtons,
    IonCard,
    PagedContent,
    PageHeader,
    RowPage,
    SearchField,
    WorkItem,
  ],
  template: `
    <ion-header [pageTitle]="heading()">
      <ion-buttons slot="end">
        <ion-button (click)="openFilter()">筛选</ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content [pagedList]="workList">
      @if (!opened()['deviceId']) {
        <app-search-field
          hint="可按工单号/委托单号/联系人/联系电话搜索~"
          [text]="workList.query().mobileFilter"
          (searched)="workList.narrow({ mobileFilter: $event })"
        />
      }
      @for (works of workList.pages(); track $index) {
        <app-row-page>
          @for (work of works; track work.workId) {
            <ion-card><vek-work-item [work]="work" (click)="goToWorkDetail($event)" /></ion-card>
          }
        </app-row-page>
      }
    </ion-content>
  `,
})
export class WorkList {
  private readonly wendro = inject(WendroService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);

  protected readonly workList = new NarrowedList<WorkRow, WorkQuery>(
    WorkTopics.WorkListPageChanged,
    listQuery,
    (query, options, opened) =>
      isUserList(opened)
        ? this.wendro.queryUserWork(query, options)
        : this.wendro.query(query, options),
  );
  protected readonly opened = this.workList.opened;
  private readonly workFilter = linkedSignal({
    source: this.opened,
    computation: newWorkFilter,
  });
  protected readonly heading = computed(() => {
    const total = this.workList.total();
    return `${this.opened()['title'] ?? ''}${total === undefined ? '' : `\u00a0(${total})`}`;
  });

  protected readonly openFilter = once(async () => {
    const { WorkFilterModal } = await import('./work-filter-modal');
    const { key, workStatuses } = this.opened();
    const hasWorkStatus = workListOf(key).stateFilter?.includes('work');
    const workFilter = await this.overlays.openModal(
      WorkFilterModal,
      { workFilter: this.workFilter(), hasWorkStatus, workStatuses },
      asPage,
    );
    if (!workFilter) return;
    this.workFilter.set(workFilter);
    const query = getWorkFilterParams(workFilter);
    this.workList.narrow({ ...query, workStatuses: query.workStatuses || workStatuses });
  });

  protected goToWorkDetail({ workId }: WorkRow): void {
    void this.nav.navigateForward('/wendro/work-detail', { queryParams: { workId } });
  }
}

function isUserList({ key, deviceId }: PageQuery): boolean {
  return !deviceId && !workListOf(key).everybody;
}

/** What the list asks for before the user searches or filters; each of its criteria has to be there. */
function listQuery(opened: PageQuery): WorkQuery & Record<keyof ListCriteria, unknown> {
  const { key, deviceId, workStatuses, queryScope, isWorkFee, isCheckPass } = opened;
  const flag: keyof WorkQuery | undefined = workListOf(key).flag;
  const toSupply = opened['isForSupplementFiles'] === 'true';
  return {
    workStatuses,
    queryScope,
    isWorkFee,
    isCheckPass,
    deviceId,
    forAssignees: !deviceId && !isUserList(opened) ? '1' : undefined,
    ...(flag && { [flag]: 'Y' }),
    filesStatus: toSupply ? '2' : undefined,
    signatureStatus: toSupply ? AuditResult.SUPPLEMENT : undefined,
  };
}
