import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonCard } from '@ionic/angular/ion-card';
import { NavController } from '@ionic/angular/nav-controller';
import { PagedList } from '../../core/records/paged-list';
import { onTopic } from '../../core/records/topics';
import { Server } from '../../core/server/server';
import { CaseItem } from '../../shared/cards/case-item';
import { PagedContent } from '../../shared/lists/paged-content';
import { RowsEnd } from '../../shared/lists/rows-end';
import { PageHeader } from '../../shared/pages/page-header';
import { wholeList } from '../../shared/pickers/whole-list';
import type { AtmCase } from '../frame/case-record';
import { KlWorkTopic } from '../frame/kl-work-topic';

/** Which of the user's CASEs a list shows, and the page below /kl/work that a tap opens. */
export interface CaseSelection {
  title: string;
  endpoint: string;
  page: string;
}

/** A list of the user's CASEs that still need something; the route says which ones. */
@Component({
  selector: 'app-kl-case-not-audit-list, app-kl-case-pic-list',
  imports: [CaseItem, IonCard, PagedContent, PageHeader, RowsEnd],
  template: `
    <ion-header [pageTitle]="heading()" />
    <ion-content [pagedList]="caseList" [pull]="false">
      @for (atmCase of caseList.rows().slice(0, end.reached()); track atmCase.workCode) {
        <ion-card>
          <vek-case-item [atmCase]="atmCase" (click)="open($event)" />
        </ion-card>
      }
      <app-rows-end #end [count]="caseList.rows().length" />
    </ion-content>
  `,
  styles: `
    /* Beside the back button alone, a long title with its count fits on a small phone too. */
    :host ::ng-deep ion-title {
      padding-inline: 46px;
    }
  `,
})
export class UnsettledCases {
  private readonly server = inject(Server);
  private readonly nav = inject(NavController);
  private readonly selection = inject(ActivatedRoute).snapshot.data as CaseSelection;

  protected readonly caseList = new PagedList<AtmCase>(
    wholeList((options) => {
      const url = `/api/wendro/kl/${this.selection.endpoint}`;
      return this.server.post<AtmCase[]>(url, {}, options);
    }),
  );
  protected readonly heading = computed(() => {
    return `${this.selection.title}(${this.caseList.rows().length})`;
  });

  constructor() {
    onTopic(KlWorkTopic.NotAuditCasePicListPageChanged, () => void this.caseList.reload());
  }

  /** Runs also when the user comes back from a CASE. */
  ionViewDidEnter(): void {
    void this.caseList.reload({ tell: true });
  }

  protected open({ workCode }: AtmCase): void {
    void this.nav.navigateForward(`/kl/work/${this.selection.page}`, { queryParams: { workCode } });
  }
}
