import { Component, inject, input, signal, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { overlayClose } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import { ModalHeader } from '../pages/modal-header';
import { PickList } from './pick-list';

export interface Item {
  id: string;
  name: string;
}

/** Chooses one entry of whatever list the server has at an address. */
@Component({
  selector: 'vek-item-single-picker',
  imports: [IonContent, ModalHeader, PickList],
  template: `
    <ion-header [modalTitle]="'请选择' + pickerName()" confirmText="" (cancelled)="close()" />
    <ion-content>
      <app-pick-list
        key="id"
        name="name"
        [rows]="items()"
        [picked]="{ id: selectCode() }"
        (pick)="close($event)"
      />
    </ion-content>
  `,
})
export class ItemSinglePicker implements OnInit {
  private readonly server = inject(Server);

  readonly httpParams = input.required<{ url: string; method?: string; params?: object }>();
  readonly pickerName = input('');
  readonly selectCode = input<string>();
  readonly close = overlayClose<Item>();

  protected readonly items = signal<readonly Item[]>([]);

  async ngOnInit(): Promise<void> {
    const { method, url, params } = this.httpParams();
    const reply = await (method === 'post'
      ? this.server.post<Item[]>(url, params, { needed: true, tell: true })
      : this.server.get<Item[]>(url, { needed: true, tell: true }));
    this.items.set(reply?.data ?? []);
  }
}
