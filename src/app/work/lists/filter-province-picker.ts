import { Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { overlayClose } from '../../core/overlays';
import { Server } from '../../core/server';
import { ModalHeader } from '../../shared/modal-header';
import { PickList } from '../../shared/pickers/pick-list';

export interface Province {
  value: string;
  label: string;
}

@Component({
  selector: 'app-wendro-work-filter-province-select',
  imports: [IonContent, ModalHeader, PickList],
  template: `
    <ion-header modalTitle="选择省份" (cancelled)="close()" (confirmed)="close(picked())" />
    <ion-content>
      <app-pick-list
        key="value"
        name="label"
        [rows]="provinceList()"
        [picked]="picked()"
        (pick)="picked.set($event)"
      />
    </ion-content>
  `,
})
export class FilterProvincePicker {
  private readonly server = inject(Server);
  /** An empty record, confirmed without a choice, takes the restriction away. */
  readonly close = overlayClose<Partial<Province>>();

  protected readonly picked = signal<Partial<Province>>({});
  protected readonly provinceList = signal<readonly Province[]>([]);

  constructor() {
    void this.loadData();
  }

  private async loadData(): Promise<void> {
    const reply = await this.server.get<Province[] | null>('/api/uas/area/province/list', {
      tell: true,
    });
    this.provinceList.set(reply?.data ?? []);
  }
}
