import { Component, computed, inject } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { NavController } from '@ionic/angular/nav-controller';
import { PagedList } from '../../core/paged-list';
import { Server } from '../../core/server';
import { CaseItem } from '../../shared/cards/case-item';
import { PageHeader } from '../../shared/page-header';
import { PagedContent } from '../../shared/paged-content';
import { wholeList } from '../../shared/pickers/whole-list';
import { RowPage } from '../../shared/row-page';
import type { AtmCase } from '../frame/case-record';

/** The user's closed CASEs that haven't been audited yet. */
@Component({
  selector: 'app-kl-case-not-audit-list',
  imports: [CaseItem, IonCard, PagedContent, PageHeader, RowPage],
  template: `
    <ion-header [pageTitle]="heading()" />
    <ion-content [pagedList]="caseList" [pull]="false">
      @for (cases of caseList.pages(); track $index) {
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
export class CaseNotAuditList {
  private readonly server = inject(Server);
  private readonly nav = inject(NavController);

  protected readonly caseList = new PagedList<AtmCase>(
    wholeList((options) => {
      const url = '/api/wendro/kl/atmcase/listCloseNoAuditCase';
      return this.server.post<AtmCase[]>(url, {}, options);
    }),
  );
  protected readonly heading = computed(() => {
    return `已关闭未审核CASE(${this.caseList.rows().length})`;
  });

  /** Also when the user comes back from a CASE. */
  ionViewDidEnter(): void {
    void this.caseList.reload({ tell: true });
  }

  protected goToWorkDetail({ workCode }: AtmCase): void {
    void this.nav.navigateForward('/kl/work/case-detail', { queryParams: { workCode } });
  }
}
