import { Component, inject, input, linkedSignal, type OnInit } from '@angular/core';
import { overlayClose } from '../../core/overlays';
import { Server } from '../../core/server';
import type { Page } from '../../core/server-reply';
import { ModalHeader } from '../modal-header';
import { PagedContent } from '../paged-content';
import { SearchToolbar } from '../search-toolbar';
import { PickList } from './pick-list';
import { SearchList } from './search-list';

export interface ServiceBranch {
  branchId: string;
  branchName: string;
}

/** Chooses one of a service company's branches. */
@Component({
  selector: 'app-wendro-select-service-branch',
  imports: [ModalHeader, PagedContent, PickList, SearchToolbar],
  template: `
    <ion-header modalTitle="选择服务网点" (cancelled)="close()" (confirmed)="close(picked())" />
    <ion-content [pagedList]="branches">
      <ion-toolbar
        searchHint="可根据 网点名称/联系人/联系电话/详细地址 搜索哦~"
        (searched)="branches.search($event)"
      />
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
  readonly serviceCorp = input('');
  readonly selectedServiceBranch = input<ServiceBranch>();
  readonly close = overlayClose<ServiceBranch>();

  private readonly server = inject(Server);
  protected readonly branches = new SearchList<ServiceBranch>((mobileFilter, pager, options) =>
    this.server.post<Page<ServiceBranch>>(
      '/api/wendro/service-branch/query',
      { enabled: 'Y', serviceCorp: this.serviceCorp(), mobileFilter, ...pager },
      options,
    ),
  );
  protected readonly picked = linkedSignal(this.selectedServiceBranch);

  ngOnInit(): void {
    void this.branches.reload();
  }
}
