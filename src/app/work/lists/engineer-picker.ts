import { Component, inject, input, signal, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { overlayClose } from '../../core/overlays';
import { Server } from '../../core/server';
import { UserService } from '../../core/user.service';
import { ModalHeader } from '../../shared/modal-header';
import { PickList } from '../../shared/pickers/pick-list';
import { SearchToolbar } from '../../shared/search-toolbar';
import { LatestRows } from './latest-rows';

export interface Engineer {
  userId: string;
  userName: string;
  mobile: string;
}

/** Chooses one engineer of a branch; without a branch the user has to search for one. */
@Component({
  selector: 'app-wendro-work-filter-engineer-select',
  imports: [IonContent, ModalHeader, PickList, SearchToolbar],
  template: `
    <ion-header
      modalTitle="选择工程师"
      [ready]="!!picked()"
      (cancelled)="close()"
      (confirmed)="close(picked())"
    />
    <ion-content>
      <ion-toolbar searchHint="可根据 姓名 搜索服务人员哦~" (searched)="loadData($event)" />
      <app-pick-list
        key="userId"
        name="userName"
        [rows]="engineers.rows()"
        [picked]="picked()"
        (pick)="picked.set($event)"
      />
    </ion-content>
  `,
})
export class EngineerPicker implements OnInit {
  private readonly server = inject(Server);
  private readonly users = inject(UserService);
  /** The id of the branch. */
  readonly serviceBranch = input<string>();
  readonly close = overlayClose<Engineer>();

  protected readonly picked = signal<Engineer | undefined>(undefined);
  protected readonly engineers = new LatestRows<Engineer>();

  ngOnInit(): void {
    void this.loadData();
  }

  protected loadData(userName?: string): Promise<unknown> {
    const query = {
      corpId: this.users.currentCorp().corpId,
      branchId: this.serviceBranch(),
      userName,
    };
    return this.engineers.load(async () => {
      if (!query.branchId && !userName) return [];
      const reply = await this.server.post<Engineer[]>(
        '/api/wendro/service-branch-user/list',
        query,
      );
      return reply && (reply.data ?? []);
    });
  }
}
