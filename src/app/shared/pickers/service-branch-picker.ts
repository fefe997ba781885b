import { Component, inject, input, linkedSignal, type OnInit } from '@angular/core';
import { overlayClose } from '../../core/pages/overlays';
import { path, Server } from '../../core/server/server';
import type { Page } from '../../core/server/server-reply';
import { PagedContent } from '../lists/paged-content';
import { QuickSearch } from '../lists/quick-search';
import { ModalHeader } from '../pages/modal-header';
import { PickList } from './pick-list';
import { SearchList } from './search-list';
import { wholeList } from './whole-list';

export interface ServiceBranch {
  branchId: string;
  branchName: string;
}

/** Chooses one of a service company's branches, or of a user's. */
@Component({
  selector: 'app-wendro-select-service-branch',
  imports: [ModalHeader, PagedContent, PickList, QuickSearch],
  template: `
    <ion-header modalTitle="选择服务网点" (cancelled)="close()" (confirmed)="close(picked())" />
    <ion-content [pagedList]="branches" [pull]="!userId()">
      @if (!userId()) {
        <app-quick-search
          hint="可根据 网点名称/联系人/联系电话/详细地址 搜索哦~"
          (searched)="branches.search($event)"
        />
      }
      <app-pick-list
        key="branchId"
        name="branchName"
        [rows]="branches.rows()"
        [picked]="picked()"
        (pick)="picked.set($event)"
      />
    </ion-content>
  `,
})
export class ServiceBranchPicker implements OnInit {
  private readonly server = inject(Server);

  /** When given, his own branches are offered. */
  readonly userId = input('');
  readonly serviceCorp = input('');
  readonly selectedServiceBranch = input<ServiceBranch>();
  readonly close = overlayClose<ServiceBranch>();

  protected readonly picked = linkedSignal(this.selectedServiceBranch);
  protected readonly branches = new SearchList<ServiceBranch>((mobileFilter, pager, options) => {
    if (this.userId()) return this.branchesOfUser(pager, options);
    const query = { enabled: 'Y', serviceCorp: this.serviceCorp(), mobileFilter, ...pager };
    const endpoint = '/api/wendro/service-branch/query';
    return this.server.post<Page<ServiceBranch>>(endpoint, query, options);
  });
  private readonly branchesOfUser = wholeList((options) =>
    this.server.get<ServiceBranch[]>(
      path`/api/wendro/service-branch/user/${this.userId()}`,
      options,
    ),
  );

  ngOnInit(): void {
    void this.branches.reload();
  }
}
