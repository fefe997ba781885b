import { Component, inject, input, signal, type OnInit } from '@angular/core';
import { overlayClose } from '../../core/pages/overlays';
import { PagedList } from '../../core/records/paged-list';
import { Server } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { PagedContent } from '../../shared/lists/paged-content';
import { QuickSearch } from '../../shared/lists/quick-search';
import { ModalHeader } from '../../shared/pages/modal-header';
import type { Engineer as Person } from '../../shared/pickers/engineer-picker';
import { PickList } from '../../shared/pickers/pick-list';
import { wholeList } from '../../shared/pickers/whole-list';

export interface Engineer extends Person {
  mobile: string;
}

/** Chooses one engineer of a branch; without a branch the user has to search for one. */
@Component({
  selector: 'app-wendro-work-filter-engineer-select',
  imports: [ModalHeader, PagedContent, PickList, QuickSearch],
  template: `
    <ion-header
      modalTitle="选择工程师"
      [ready]="!!picked()"
      (cancelled)="close()"
      (confirmed)="close(picked())"
    />
    <ion-content [pagedList]="engineerList" [pull]="false">
      <app-quick-search hint="可根据 姓名 搜索服务人员哦~" (searched)="search($event)" />
      <app-pick-list
        key="userId"
        name="userName"
        [rows]="engineerList.rows()"
        [picked]="picked()"
        (pick)="picked.set($event)"
      />
    </ion-content>
  `,
})
export class FilterEngineerPicker implements OnInit {
  private readonly server = inject(Server);
  private readonly corpId = inject(UserService).corpId;
  /** The id of the branch. */
  readonly serviceBranch = input<string>();
  readonly close = overlayClose<Engineer>();

  protected readonly picked = signal<Engineer | undefined>(undefined);
  private userName?: string;
  protected readonly engineerList = new PagedList<Engineer>(
    wholeList(async (options) => {
      const branchId = this.serviceBranch();
      if (!branchId && !this.userName) return { data: [] };
      const query = { corpId: this.corpId(), branchId, userName: this.userName };
      const endpoint = '/api/wendro/service-branch-user/list';
      return this.server.post<Engineer[]>(endpoint, query, options);
    }),
  );

  ngOnInit(): void {
    void this.engineerList.reload({ tell: true });
  }

  protected search(text: string): void {
    this.userName = text;
    void this.engineerList.reload({ tell: true });
  }
}
