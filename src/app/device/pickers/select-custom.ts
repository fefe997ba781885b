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

export interface CustomChoice {
  customId: string;
  /** The customer's corporation. */
  customCorp: string;
  customCorpName: string;
}

/** Chooses one of the corporation's customers. */
@Component({
  selector: 'app-select-custom',
  imports: [ModalHeader, PagedContent, PickList, QuickSearch],
  template: `
    <ion-header modalTitle="选择客户" (cancelled)="close()" (confirmed)="close(choice())" />
    <ion-content [pagedList]="customers">
      <app-quick-search hint="客户名称" (searched)="customers.search($event)" />
      <app-pick-list
        key="customId"
        name="customCorpName"
        [rows]="customers.rows()"
        [picked]="choice()"
        (pick)="choice.set($event)"
      />
    </ion-content>
  `,
})
export class SelectCustom implements OnInit {
  private readonly server = inject(Server);
  private readonly corpId = inject(UserService).corpId;
  readonly selectCustom = input<Partial<CustomChoice>>({});
  readonly close = overlayClose<Partial<CustomChoice>>();

  protected readonly choice = linkedSignal(this.selectCustom);
  protected readonly customers = new SearchList<CustomChoice>((text, pager, options) => {
    const query = { demanderCorp: this.corpId(), enabled: 'Y', customCorpName: text, ...pager };
    return this.server.post<Page<CustomChoice>>(
      '/api/wendro/demander-custom/query',
      query,
      options,
    );
  });

  ngOnInit(): void {
    void this.customers.reload();
  }
}
