import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonNote } from '@ionic/angular/ion-note';
import { PageRecord } from '../../core/records/page-record';
import { Server } from '../../core/server/server';
import { RowsEnd } from '../../shared/lists/rows-end';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import type { WalletEntry } from './wallet-entry';

/** What came into the account. */
@Component({
  selector: 'my-wallet-detail',
  imports: [IonContent, IonItem, IonLabel, IonList, IonNote, PageHeader, RecordLoading, RowsEnd],
  template: `
    <ion-header pageTitle="收支明细" />
    <ion-content>
      <app-record-loading [record]="items" />
      @if (items.data()?.length) {
        <ion-list inset>
          @for (item of items.data()?.slice(0, end.reached()); track $index) {
            <ion-item>
              <ion-label>
                <h2>收入</h2>
                <p>余额：{{ item.balance }}</p>
              </ion-label>
              <ion-note slot="end">
                <small>{{ item.addTime }}</small>
                <div>+{{ item.amt }}</div>
              </ion-note>
            </ion-item>
          }
        </ion-list>
      }
      <app-rows-end #end [count]="items.data()?.length" />
    </ion-content>
  `,
  styles: `
    small {
      color: var(--text-muted);
      font-size: var(--text-sm);
    }

    div {
      font-weight: 600;
    }
  `,
})
export class WalletDetail {
  private readonly server = inject(Server);

  protected readonly items = new PageRecord(async (options) => {
    const path = '/api/uas/wallet/detail/walDetailQuery';
    const reply = await this.server.post<WalletEntry[]>(path, {}, options);
    return reply && { data: reply.data ?? [] };
  });

  constructor() {
    void this.items.open();
  }
}
