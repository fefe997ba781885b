import { Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { overlayClose } from '../../core/pages/overlays';
import { PageRecord } from '../../core/records/page-record';
import { Server } from '../../core/server/server';
import { ModalHeader } from '../../shared/pages/modal-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import type { Item } from '../../shared/pickers/item-single-picker';
import type { DeviceInfo } from '../../work/pickers/picker-records';
import { ChipChoice } from './chip-choice';

/** Chooses a brand of machines with one tap. */
@Component({
  selector: 'app-select-brand',
  imports: [ChipChoice, IonContent, ModalHeader, RecordLoading],
  template: `
    <ion-header modalTitle="品牌" confirmText="" (cancelled)="close()" />
    <ion-content>
      <app-record-loading [record]="brands" />
      <app-chip-choice
        [items]="brands.data() ?? []"
        [picked]="selectDevice().brandId"
        (pick)="close($event)"
      />
    </ion-content>
  `,
})
export class SelectBrand {
  private readonly server = inject(Server);
  readonly selectDevice = input<DeviceInfo>({});
  readonly close = overlayClose<Item>();

  protected readonly brands = new PageRecord<Item[]>((options) =>
    this.server.post('/api/device/device-brand/list', {}, options),
  );

  constructor() {
    void this.brands.open();
  }
}
