import { Component, inject, input, linkedSignal, type OnInit } from '@angular/core';
import { overlayClose } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import type { Page } from '../../core/server/server-reply';
import { UserService } from '../../core/session/user.service';
import { nameOrNumber } from '../../core/texts/utils';
import { PagedContent } from '../lists/paged-content';
import { QuickSearch } from '../lists/quick-search';
import { ModalHeader } from '../pages/modal-header';
import { PickedChips } from './picked-chips';
import { SearchList } from './search-list';
import { TickList } from './tick-list';

export interface CorpUser {
  userId: string;
  userName: string;
}

/** Chooses any number of a corporation's members. */
@Component({
  selector: 'app-select-corp-user',
  imports: [ModalHeader, PagedContent, PickedChips, QuickSearch, TickList],
  template: `
    <ion-header modalTitle="选择人员" (cancelled)="close()" (confirmed)="close(picked())" />
    <ion-content [pagedList]="users">
      <app-picked-chips name="userName" [rows]="picked()" (removed)="list.toggle($event)" />
      <app-quick-search hint="可以输入姓名/手机号搜索人员哦~" (searched)="users.search($event)" />
      <app-tick-list
        #list
        key="userId"
        name="userName"
        [rows]="users.rows()"
        [except]="exceptUserIds()"
        [(picked)]="picked"
      />
    </ion-content>
  `,
})
export class CorpUserPicker implements OnInit {
  private readonly server = inject(Server);
  private readonly ownCorpId = inject(UserService).corpId;

  readonly corpId = input<string>();
  readonly checkedUsers = input<readonly CorpUser[]>([]);
  readonly exceptUserIds = input<readonly string[]>([]);
  readonly close = overlayClose<readonly CorpUser[]>();

  protected readonly picked = linkedSignal(this.checkedUsers);
  protected readonly users = new SearchList<CorpUser>((text, pager, options) => {
    const corpId = this.corpId() ?? this.ownCorpId();
    const query = { corpId, mobileFilter: text && nameOrNumber(text), ...pager };
    return this.server.post<Page<CorpUser>>('/api/uas/corp-user/query', query, options);
  });

  ngOnInit(): void {
    void this.users.reload();
  }
}
