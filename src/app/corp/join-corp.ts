import { Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { checkmarkOutline } from 'ionicons/icons';
import { PageRecord } from '../core/records/page-record';
import { Server } from '../core/server/server';
import type { Page } from '../core/server/server-reply';
import { ContactItem } from '../shared/cards/contact-item';
import { QuickSearch } from '../shared/lists/quick-search';
import { PageHeader } from '../shared/pages/page-header';
import { RecordLoading } from '../shared/pages/record-loading';
import type { FoundCorp } from './corp-record';

/** More aren't shown, since the user can type more of the name. */
const pageSize = 3;

/** Finds a corporation to join. */
@Component({
  selector: 'app-join-corp',
  imports: [ContactItem, IonContent, IonIcon, IonList, PageHeader, QuickSearch, RecordLoading],
  template: `
    <ion-header pageTitle="加入企业" />
    <ion-content>
      <app-quick-search
        hint="企业名称/地址关键字（至少两个字）"
        (searched)="queryByFilter($event)"
      />
      @if (hasSearched()) {
        <app-record-loading [record]="found" />
      }
      @if (found.data(); as found) {
        @if (found.list?.length) {
          <ion-list inset>
            @for (corp of found.list; track corp.corpId) {
              <ion-item
                button
                detail="false"
                kind="corp"
                [contactName]="corp.corpName"
                [picture]="corp.logoImg"
                (click)="selectCorp(corp)"
              >
                <p>{{ corp.region }}{{ corp.address }}</p>
                @if (corp.inCorp) {
                  <ion-icon
                    slot="end"
                    color="primary"
                    aria-label="已加入"
                    [icon]="checkmarkOutline"
                  />
                }
              </ion-item>
            }
          </ion-list>
        }
        @if ((found.total ?? 0) > pageSize) {
          <p class="more">更多记录已隐藏</p>
        }
      }
    </ion-content>
  `,
  styles: `
    .more {
      margin: 0;
      color: var(--text-muted);
      font-size: var(--text-sm);
      text-align: center;
    }
  `,
})
export class JoinCorp {
  private readonly nav = inject(NavController);
  private readonly server = inject(Server);

  private mobileFilter = '';
  protected readonly hasSearched = signal(false);
  protected readonly found = new PageRecord(async (options) => {
    const { mobileFilter } = this;
    const reply = await this.server.post<Partial<Page<FoundCorp>> | undefined>(
      '/api/uas/corp-registry/query',
      { mobileFilter, pageNum: 1, pageSize },
      options,
    );
    return reply && { data: reply.data ?? {} };
  });
  protected readonly pageSize = pageSize;
  protected readonly checkmarkOutline = checkmarkOutline;

  protected queryByFilter(text: string): void {
    // The last rows stay until there is enough to search for.
    if (text.length < 2) return;
    this.mobileFilter = text;
    this.hasSearched.set(true);
    void this.found.open();
  }

  protected selectCorp({ corpId, inCorp }: FoundCorp): void {
    if (inCorp) return;
    void this.nav.navigateForward('/my/corp/join-apply', { queryParams: { corpId } });
  }
}
