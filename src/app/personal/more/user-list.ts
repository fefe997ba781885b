import { Component, inject } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { Server } from '../../core/server/server';
import type { Page } from '../../core/server/server-reply';
import { UserService } from '../../core/session/user.service';
import { PagedContent } from '../../shared/lists/paged-content';
import { QuickSearch } from '../../shared/lists/quick-search';
import { PageHeader } from '../../shared/pages/page-header';
import { SearchList } from '../../shared/pickers/search-list';

interface CorpUser {
  userId: string;
  userName: string;
}

/** The people of the corporation; each row leads to where that one was. */
@Component({
  selector: 'app-more-user-list',
  imports: [IonItem, IonLabel, IonList, PagedContent, PageHeader, QuickSearch],
  template: `
    <ion-header pageTitle="员工轨迹" />
    <ion-content [pagedList]="userList">
      <app-quick-search hint="可根据 员工姓名 搜索哦~" (searched)="userList.search($event)" />
      @if (userList.rows().length) {
        <ion-list inset>
          @for (user of userList.rows(); track user.userId) {
            <ion-item button detail (click)="goToPosTrack(user)">
              <ion-label>{{ user.userName }}</ion-label>
            </ion-item>
          }
        </ion-list>
      }
    </ion-content>
  `,
})
export class UserList {
  private readonly nav = inject(NavController);
  private readonly server = inject(Server);
  private readonly corpId = inject(UserService).corpId;

  protected readonly userList = new SearchList<CorpUser>((mobileFilter, pager, options) => {
    const query = { corpId: this.corpId(), mobileFilter, ...pager };
    return this.server.post<Page<CorpUser>>('/api/uas/corp-user/listCorpUser', query, options);
  });

  constructor() {
    void this.userList.reload();
  }

  protected goToPosTrack({ userId, userName }: CorpUser): void {
    void this.nav.navigateForward('/more/pos-track', { queryParams: { userId, userName } });
  }
}
