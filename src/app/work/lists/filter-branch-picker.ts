import { Component, inject, signal } from '@angular/core';
import { overlayClose } from '../../core/pages/overlays';
import { PagedList } from '../../core/records/paged-list';
import { Server } from '../../core/server/server';
import type { Page } from '../../core/server/server-reply';
import { UserService } from '../../core/session/user.service';
import { PagedContent } from '../../shared/lists/paged-content';
import { QuickSearch } from '../../shared/lists/quick-search';
import { ModalHeader } from '../../shared/pages/modal-header';
import { PickList } from '../../shared/pickers/pick-list';
import type { ServiceBranch } from '../../shared/pickers/service-branch-picker';
import { wholeList } from '../../shared/pickers/whole-list';

/** Chooses one of the current corporation's branches; a choice outlives the searches after it. */
@Component({
  selector: 'app-wendro-work-filter-service-branch-select',
  imports: [ModalHeader, PagedContent, PickList, QuickSearch],
  template: `
    <ion-header
      modalTitle="选择服务网点"
      [ready]="!!picked()"
      (cancelled)="close()"
      (confirmed)="close(picked())"
    />
    <ion-content [pagedList]="branchList" [pull]="false">
      <app-quick-search
        hint="可根据 名称/联系人/联系电话/详细地址 搜索服务网点哦~"
        (searched)="search($event)"
      />
      <app-pick-list
        key="branchId"
        name="branchName"
        [rows]="branchList.rows()"
        [picked]="picked()"
        (pick)="picked.set($event)"
      />
    </ion-content>
  `,
})
export class FilterBranchPicker {
  private readonly server = inject(Server);
  private readonly corpId = inject(UserService).corpId;
  readonly close = overlayClose<ServiceBranch>();

  protected readonly picked = signal<ServiceBranch | undefined>(undefined);
  private text?: string;
  protected readonly branchList = new PagedList<ServiceBranch>(
    wholeList(async (options) => {
      const query = { serviceCorp: this.corpId(), mobileFilter: this.text };
      const endpoint = '/api/wendro/service-branch/query';
      const reply = await this.server.post<Page<ServiceBranch> | null>(endpoint, query, options);
      return reply && { data: reply.data?.list ?? [] };
    }),
  );

  constructor() {
    void this.branchList.reload({ tell: true });
  }

  protected search(text: string): void {
    this.text = text;
    void this.branchList.reload({ tell: true });
  }
}
