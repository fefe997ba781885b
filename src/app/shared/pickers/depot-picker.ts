import { Component, inject, input, linkedSignal, type OnInit } from '@angular/core';
import { MessageService } from '../../core/pages/message.service';
import { overlayClose } from '../../core/pages/overlays';
import { PagedList } from '../../core/records/paged-list';
import { Server } from '../../core/server/server';
import { PagedContent } from '../lists/paged-content';
import { QuickSearch } from '../lists/quick-search';
import { ModalHeader } from '../pages/modal-header';
import { PickList } from './pick-list';
import { wholeList } from './whole-list';

export interface Depot {
  id: string;
  name: string;
}

/** Chooses a store of spare parts; at first it searches for the one that is chosen. */
@Component({
  selector: 'app-select-depot',
  imports: [ModalHeader, PagedContent, QuickSearch, PickList],
  template: `
    <ion-header modalTitle="选择物料库房" (cancelled)="close()" (confirmed)="confirm()" />
    <ion-content [pagedList]="depots" [pull]="false">
      <app-quick-search hint="搜索库房" [text]="tmpDepotName()" (searched)="search($event)" />
      <app-pick-list
        key="id"
        name="name"
        [rows]="depots.rows()"
        [picked]="picked()"
        (pick)="picked.set($event)"
      />
    </ion-content>
  `,
})
export class DepotPicker implements OnInit {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);

  readonly tmpDepotId = input('');
  readonly tmpDepotName = input('');
  readonly close = overlayClose<Depot>();

  protected readonly nameKeyWord = linkedSignal(this.tmpDepotName);
  protected readonly picked = linkedSignal(() => ({
    id: this.tmpDepotId(),
    name: this.tmpDepotName(),
  }));
  protected readonly depots = new PagedList<Depot>(
    wholeList((options) => {
      const query = { name: this.nameKeyWord(), enabled: 'Y' };
      return this.server.post<Depot[]>('/api/wms/define-depot/match', query, options);
    }),
  );

  ngOnInit(): void {
    void this.depots.reload({ tell: true });
  }

  protected search(text: string): void {
    this.nameKeyWord.set(text);
    void this.depots.reload({ tell: true });
  }

  protected confirm(): void {
    const depot = this.picked();
    if (depot.id) this.close(depot);
    else void this.messages.presentToast('请选择库房');
  }
}
