import { Component, inject, input, signal, type OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { overlayClose } from '../../core/overlays';
import { Server } from '../../core/server';
import { PickList } from './pick-list';

export interface Item {
  id: string;
  name: string;
}

/** Chooses one entry of whatever list the server has at an address. */
@Component({
  selector: 'vek-item-single-picker',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, PickList],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-button (click)="close()">取消</ion-button></ion-buttons>
        <ion-title>请选择{{ pickerName() }}</ion-title>
      </ion-toolbar>
    </ion-header>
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
      ? this.server.post<Item[]>(url, params)
      : this.server.get<Item[]>(url));
    this.items.set(reply?.data ?? []);
  }
}
