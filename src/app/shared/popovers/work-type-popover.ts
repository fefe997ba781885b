import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { overlayClose } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { MenuList } from './menu-list';

interface WorkType {
  id: string;
  name: string;
  sysType: number;
}

/** Leads to the form for a new work order of the chosen type. */
@Component({
  selector: 'vek-wendro-work-type-popover',
  imports: [MenuList],
  template: `<app-menu-list [entries]="entries()" (picked)="open($event)" />`,
})
export class WorkTypePopover {
  readonly close = overlayClose<never>();
  private readonly navigation = inject(NavController);
  private readonly server = inject(Server);
  private readonly users = inject(UserService);
  private readonly workTypeList = signal<readonly WorkType[]>([]);

  protected readonly entries = computed(() =>
    this.workTypeList().map((type) => ({ ...type, text: `新建${type.name}工单` })),
  );

  constructor() {
    void this.load();
  }

  protected open({ id, sysType, text }: WorkType & { text: string }): void {
    const demander = this.users.currentCorp().serviceDemander === 'Y';
    void this.navigation.navigateForward(
      demander ? '/wendro/demander-add' : '/wendro/service-add',
      {
        queryParams: { workType: id, sysType, formName: text },
      },
    );
    this.close();
  }

  private async load(): Promise<void> {
    const reply = await this.server.post<WorkType[]>('/api/wendro/work-type/list');
    if (reply?.data) this.workTypeList.set(reply.data);
  }
}
