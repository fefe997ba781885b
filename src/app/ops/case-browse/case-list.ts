import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCard } from '@ionic/angular/ion-card';
import { NavController } from '@ionic/angular/nav-controller';
import { once } from '../../core/once';
import { Overlays } from '../../core/overlays';
import { onPageOpen, type PageQuery } from '../../core/page-open';
import { PagedList } from '../../core/paged-list';
import { onTopic } from '../../core/topics';
import { CaseItem } from '../../shared/cards/case-item';
import { PageHeader } from '../../shared/page-header';
import { PagedContent } from '../../shared/paged-content';
import { RowPage } from '../../shared/row-page';
import { SearchField } from '../../work/lists/search-field';
import type { AtmCase, CaseQuery } from '../frame/case-record';
import { CaseService } from '../frame/case.service';
import { KlWorkTopic } from '../frame/kl-work-topic';
import { getCaseFilterParams, type CaseFilter } from './case-filter';

/** These show everybody's CASEs, all others the user's own. */
const notUserKeyList = ['all', 'today', 'finished', 'recall', 'returned', 'serviceTodo'];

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
        [text]="params().workCode"
        (searched)="queryByFilter($event)"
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

  private readonly opened = signal<PageQuery>({});
  /** What the list asks for, besides its pages: what was searched for or filtered last counts. */
  protected readonly params = signal<CaseQuery>({});
  private caseFilter?: CaseFilter;

  protected readonly workList = new PagedList<AtmCase>((pager, options) => {
    const query = { ...this.params(), ...pager };
    return notUserKeyList.includes(this.opened()['key'] ?? '')
      ? this.caseService.queryCase(query, options)
      : this.caseService.queryUserCase(query, options);
  });
  protected readonly heading = computed(() => {
    const total = this.workList.total();
    return `${this.opened()['title'] ?? ''}\u00a0${total ? `(${total})` : ''}`;
  });

  constructor() {
    onPageOpen((query) => {
      const { workStatuses, queryScope, customId } = query;
      this.opened.set(query);
      this.params.set({ workStatuses, queryScope, customId });
      this.caseFilter = undefined;
      this.workList.clear();
    });
    onTopic(KlWorkTopic.CasePageChanged, () => void this.workList.reload());
  }

  /** Also when the user comes back from a CASE. */
  ionViewDidEnter(): void {
    void this.workList.reload({ tell: true });
  }

  protected queryByFilter(workCode: string): void {
    this.narrow({ workCode });
  }

  protected readonly openFilter = once(async () => {
    const { CaseFilterModal } = await import('./case-filter-modal');
    const caseFilter = await this.overlays.openModal(
      CaseFilterModal,
      { caseFilter: this.caseFilter },
      { animated: false, showBackdrop: false },
    );
    if (!caseFilter) return;
    this.caseFilter = caseFilter;
    this.narrow(getCaseFilterParams(caseFilter));
  });

  private narrow(query: CaseQuery): void {
    this.params.update((params) => ({ ...params, ...query }));
    void this.workList.reload({ clear: true, tell: true });
  }

  /** Other numbers than the maker's own have no page. */
  protected goToWorkDetail({ workCode }: AtmCase): void {
    if (!workCode?.startsWith('YC')) return;
    void this.nav.navigateForward('/kl/work/case-detail', { queryParams: { workCode } });
  }
}
