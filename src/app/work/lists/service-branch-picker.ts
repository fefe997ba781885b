import { Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { overlayClose } from '../../core/overlays';
import { Server } from '../../core/server';
import type { Page } from '../../core/server-reply';
import { UserService } from '../../core/user.service';
import { ModalHeader } from '../../shared/modal-header';
import { PickList } from '../../shared/pickers/pick-list';
import { SearchToolbar } from '../../shared/search-toolbar';
import { LatestRows } from './latest-rows';

export interface Branch {
  branchId: string;
  branchName: string;
}

/** Chooses one of the current corporation's branches; a choice outlives the searches after it. */
@Component({
  selector: 'app-wendro-work-filter-service-branch-select',
  imports: [IonContent, ModalHeader, PickList, SearchToolbar],
  template: `
    <ion-header
      modalTitle="选择服务网点"
      [ready]="!!picked()"
      (cancelled)="close()"
      (confirmed)="close(picked())"
    />
    <ion-content>
      <ion-toolbar
        searchHint="可根据 名称/联系人/联系电话/详细地址 搜索服务网点哦~"
        (searched)="loadData($event)"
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
export class ServiceBranchPicker {
  private readonly server = inject(Server);
  private readonly users = inject(UserService);
  readonly close = overlayClose<Branch>();

  protected readonly picked = signal<Branch | undefined>(undefined);
  protected readonly branches = new LatestRows<Branch>();

  constructor() {
    void this.loadData();
  }

  protected loadData(mobileFilter?: string): Promise<unknown> {
    const serviceCorp = this.users.currentCorp().corpId;
    return this.branches.load(async () => {
      const reply = await this.server.post<Page<Branch>>('/api/wendro/service-branch/query', {
        serviceCorp,
        mobileFilter,
      });
      return reply && (reply.data?.list ?? []);
    });
  }
}
