import { Component, computed, inject } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { NavController } from '@ionic/angular/nav-controller';
import { PagedList } from '../../core/records/paged-list';
import { Server } from '../../core/server/server';
import type { Page } from '../../core/server/server-reply';
import { Facts, type Fact } from '../../shared/cards/facts';
import { PagedContent } from '../../shared/lists/paged-content';
import { RowPage } from '../../shared/lists/row-page';
import { PageHeader } from '../../shared/pages/page-header';
import type { FailedSend } from './failed-send';

/** Work orders that the bank's own system didn't take; they are corrected and sent again. */
@Component({
  selector: 'app-kl-orvb-bxsend-createfail-list',
  imports: [Facts, IonCard, PagedContent, PageHeader, RowPage],
  template: `
    <ion-header [pageTitle]="heading()" />
    <ion-content [pagedList]="faileWorkList">
      @for (sends of faileWorkList.pages(); track $index) {
        <app-row-page>
          @for (send of sends; track send.tranID) {
            <ion-card button (click)="mod(send)">
              <h2>
                {{ send.appTypeName }}{{ send.serTypeName ? '[' + send.serTypeName + ']' : '' }}
              </h2>
              <app-facts [rows]="rowsOf(send)" />
            </ion-card>
          }
        </app-row-page>
      }
    </ion-content>
  `,
  styles: `
    app-facts {
      --labels: 8em;
      --warning: var(--state-engineer);
      font-size: var(--text-sm);
    }

    h2 {
      margin: var(--space-4) var(--space-4) 0;
      color: var(--ion-text-color);
      font-size: var(--text-lg);
      font-weight: 600;
    }
  `,
})
export class FailedSendList {
  private readonly server = inject(Server);
  private readonly nav = inject(NavController);

  protected readonly faileWorkList = new PagedList<FailedSend>((pager, options) =>
    this.server.post<Page<FailedSend>>(
      '/api/wendro/kl/repair/listBxSendCreateFail',
      { ...pager, serviceId: 1 },
      options,
    ),
  );
  protected readonly heading = computed(() => {
    const total = this.faileWorkList.total();
    return `补录失败列表${total ? `(${total})` : ''}`;
  });

  /** Runs also when the user comes back from a correction. */
  ionViewDidEnter(): void {
    void this.faileWorkList.reload({ tell: true });
  }

  protected rowsOf(send: FailedSend): Fact[] {
    return [
      { label: '报修单号:', value: send.facAppNo },
      { label: '终端号:', value: send.devID },
      { label: '服务结束时间:', value: send.endWorkTimeFmt },
      { label: '创建时间:', value: send.createTimeFmt },
      { label: '创建人:', value: send.createUser },
      { label: '返回异常消息:', html: send.return_msg ?? '', warns: true },
      { label: '返回银行工单号:', value: send.ret_appNo, show: !!send.ret_appNo },
      { label: '返回工单状态:', value: send.ret_appStatus, show: !!send.ret_appStatus },
    ];
  }

  protected mod({ tranID }: FailedSend): void {
    const queryParams = { tranID };
    void this.nav.navigateForward('/kl/orvb/bxsend-create-fail/mod', { queryParams });
  }
}
