import { Component, inject, input, linkedSignal, type OnInit } from '@angular/core';
import { overlayClose } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import type { Page } from '../../core/server/server-reply';
import { UserService } from '../../core/session/user.service';
import { PagedContent } from '../../shared/lists/paged-content';
import { QuickSearch } from '../../shared/lists/quick-search';
import { ModalHeader } from '../../shared/pages/modal-header';
import { PickList } from '../../shared/pickers/pick-list';
import { SearchList } from '../../shared/pickers/search-list';

export interface BranchChoice {
  branchId: string;
  branchName: string;
}

/** Chooses one of the corporation's own sites. */
@Component({
  selector: 'app-select-branch',
  imports: [ModalHeader, PagedContent, PickList, QuickSearch],
  template: `
    <ion-header modalTitle="选择网点" (cancelled)="close()" (confirmed)="close(choice())" />
    <ion-content [pagedList]="branches">
      <app-quick-search hint="网点名称" (searched)="branches.search($event)" />
      <app-pick-list
        key="branchId"
        name="branchName"
        [rows]="branches.rows()"
        [picked]="choice()"
        (pick)="choice.set($event)"
      />
    </ion-content>
  `,
})
export class SelectBranch implements OnInit {
  private readonly server = inject(Server);
  private readonly corpId = inject(UserService).corpId;
  readonly selectDevice = input<Partial<BranchChoice>>({});
  readonly close = overlayClose<Partial<BranchChoice>>();

  protected readonly choice = linkedSignal(this.selectDevice);
  protected readonly branches = new SearchList<BranchChoice>((branchName = '', pager, options) => {
    const query = { customCorp: this.corpId(), branchName, enabled: 'Y', ...pager };
    return this.server.post<Page<BranchChoice>>('/api/wendro/device-branch/query', query, options);
  });

  ngOnInit(): void {
    void this.branches.reload();
  }
}
