import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonFab } from '@ionic/angular/ion-fab';
import { once } from '../../core/pages/once';
import { overlayClose, Overlays } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import type { Page } from '../../core/server/server-reply';
import { PagedContent } from '../../shared/lists/paged-content';
import { QuickSearch } from '../../shared/lists/quick-search';
import { ModalHeader } from '../../shared/pages/modal-header';
import { typedDialog } from '../../shared/pages/typed-dialog';
import { NewEntryRow } from '../../shared/pickers/new-entry-row';
import { PickList } from '../../shared/pickers/pick-list';
import { SearchList } from '../../shared/pickers/search-list';
import { DeviceBranchNew } from './device-branch-new';
import { newEntryId, type DeviceBranchInfo } from './picker-records';

/** Chooses where a customer's devices stand; whatever is tapped or typed is taken at once. */
@Component({
  selector: 'app-device-branch-selector',
  imports: [IonButton, IonFab, ModalHeader, NewEntryRow, PagedContent, PickList, QuickSearch],
  template: `
    <ion-header modalTitle="选择网点" confirmText="" (cancelled)="close()" />
    <ion-content [pagedList]="deviceBranchList">
      <app-quick-search
        hint="根据  网点名称/地址  搜索"
        (searched)="deviceBranchList.search($event)"
      />
      <app-pick-list
        key="branchId"
        name="branchName"
        [details]="['branchPhone', 'address']"
        [rows]="deviceBranchList.rows()"
        [picked]="selected()"
        (pick)="close($event)"
      >
        @if (newDeviceBranch(); as branch) {
          <app-new-entry-row
            mark="[新增网点]"
            picked
            [name]="branch.branchName"
            [details]="[branch.branchPhone || branch.contactPhone, branch.address]"
            (pick)="close(branch)"
            (edit)="editNewBranch(branch)"
          />
        }
      </app-pick-list>
      @if (isAllowCreate() && !newDeviceBranch()) {
        <ion-fab slot="fixed" vertical="bottom" horizontal="end">
          <ion-button shape="round" (click)="editNewBranch()">新网点</ion-button>
        </ion-fab>
      }
    </ion-content>
  `,
})
export class DeviceBranchSelector implements OnInit {
  private readonly server = inject(Server);
  private readonly overlays = inject(Overlays);

  /** The present choice, with the customer. */
  readonly selected = input<Partial<DeviceBranchInfo>>({});
  readonly isAllowCreate = input(true);
  readonly close = overlayClose<DeviceBranchInfo>();

  protected readonly deviceBranchList = new SearchList<DeviceBranchInfo>(
    (matchFilter, pager, options) => {
      const { customId, customCorp } = this.selected();
      const query = { customId, customCorp, matchFilter, enabled: 'Y', ...pager };
      const endpoint = '/api/wendro/device-branch/custom/query';
      return this.server.post<Page<DeviceBranchInfo>>(endpoint, query, options);
    },
    'empty page',
  );

  /** What the user has typed earlier. */
  protected readonly newDeviceBranch = computed(() => {
    const { branchId, branchName = '', ...place } = this.selected();
    return branchId === newEntryId ? { ...place, branchId, branchName } : undefined;
  });

  ngOnInit(): void {
    void this.deviceBranchList.reload();
  }

  protected readonly editNewBranch = once(async (selectedDeviceBranch?: DeviceBranchInfo) => {
    const branch = await this.overlays.openModal(
      DeviceBranchNew,
      { selectedDeviceBranch },
      typedDialog,
    );
    if (branch) this.close(branch);
  });
}
