import { Component, inject, input, linkedSignal, type OnInit } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonNote } from '@ionic/angular/ion-note';
import { asPage, overlayClose, Overlays } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import type { Page } from '../../core/server/server-reply';
import { UserService } from '../../core/session/user.service';
import { PagedContent } from '../lists/paged-content';
import { QuickSearch } from '../lists/quick-search';
import { ModalHeader } from '../pages/modal-header';
import { PickedChips } from './picked-chips';
import { SearchList } from './search-list';
import { ServiceBranchPicker, type ServiceBranch } from './service-branch-picker';
import { TickList } from './tick-list';

export interface Engineer {
  userId: string;
  userName: string;
}

/** Chooses any number of engineers for a work order. */
@Component({
  selector: 'app-wendro-work-select-engineer',
  imports: [
    IonItem,
    IonLabel,
    IonList,
    IonNote,
    ModalHeader,
    PagedContent,
    PickedChips,
    QuickSearch,
    TickList,
  ],
  template: `
    <ion-header modalTitle="选择工程师" (cancelled)="close()" (confirmed)="close(picked())" />
    <ion-content [pagedList]="offered">
      <ion-list inset style="margin-bottom: 0">
        <ion-item button detail (click)="chooseServiceBranch()">
          <ion-label>服务网点</ion-label>
          <ion-note slot="end">{{ branch()?.branchName }}</ion-note>
        </ion-item>
      </ion-list>
      <app-picked-chips name="userName" [rows]="picked()" (removed)="list.toggle($event)" />
      <app-quick-search hint="可以搜索服务人员哦~" (searched)="offered.search($event)" />
      <app-tick-list
        #list
        key="userId"
        name="userName"
        [rows]="offered.rows()"
        [except]="exceptEngineerIds()"
        [(picked)]="picked"
      />
    </ion-content>
  `,
})
export class EngineerPicker implements OnInit {
  private readonly server = inject(Server);
  private readonly overlays = inject(Overlays);
  private readonly corpId = inject(UserService).corpId;

  readonly workId = input('');
  readonly engineers = input<readonly Engineer[]>([]);
  readonly exceptEngineerIds = input<readonly string[]>([]);
  /** Not empty: offers everybody who can help, instead of those who can be assigned. */
  readonly forAll = input('');
  readonly serviceBranch = input<ServiceBranch>();
  readonly close = overlayClose<readonly Engineer[]>();

  protected readonly branch = linkedSignal(this.serviceBranch);
  protected readonly picked = linkedSignal(this.engineers);
  protected readonly offered = new SearchList<Engineer>((userName, pager, options) => {
    const endpoint = this.forAll() ? 'allEngineers' : 'engineers';
    const serviceBranch = this.branch()?.branchId;
    const query = { workId: this.workId(), serviceBranch, userName, ...pager };
    return this.server.post<Page<Engineer>>(`/api/wendro/work-assign/${endpoint}`, query, options);
  });

  ngOnInit(): void {
    void this.offered.reload();
  }

  protected async chooseServiceBranch(): Promise<void> {
    const branch = await this.overlays.openModal(
      ServiceBranchPicker,
      { serviceCorp: this.corpId(), selectedServiceBranch: this.branch() },
      asPage,
    );
    if (!branch) return;
    this.branch.set(branch);
    // Engineers of the branch before must not stand below the new one.
    await this.offered.reload({ clear: true });
  }
}
