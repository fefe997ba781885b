import { Component, inject, input, signal, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { overlayClose } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import { ModalHeader } from '../pages/modal-header';
import type { Item } from './item-single-picker';
import { TickList } from './tick-list';

/** Chooses any number of entries of whatever list the server has at an address. */
@Component({
  selector: 'vek-item-multiple-picker',
  imports: [IonContent, ModalHeader, TickList],
  template: `
    <ion-header
      [modalTitle]="pickerName()"
      [ready]="items().length > 0"
      (cancelled)="close()"
      (confirmed)="close(selectedItems())"
    />
    <ion-content>
      <app-tick-list key="id" name="name" [rows]="items()" [(picked)]="selectedItems" />
    </ion-content>
  `,
})
export class ItemMultiplePicker implements OnInit {
  private readonly server = inject(Server);

  readonly url = input.required<string>();
  readonly pickerName = input('');
  readonly selectedCodes = input<readonly string[]>([]);
  readonly close = overlayClose<readonly Item[]>();

  protected readonly items = signal<readonly Item[]>([]);
  protected readonly selectedItems = signal<readonly Item[]>([]);

  async ngOnInit(): Promise<void> {
    const items =
      (await this.server.get<Item[]>(this.url(), { needed: true, tell: true }))?.data ?? [];
    this.items.set(items);
    this.selectedItems.set(items.filter(({ id }) => this.selectedCodes().includes(id)));
  }
}
