import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { overlayClose } from '../../core/pages/overlays';
import { PageRecord } from '../../core/records/page-record';
import { Server } from '../../core/server/server';
import { QuickSearch } from '../../shared/lists/quick-search';
import { ModalHeader } from '../../shared/pages/modal-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import type { Item } from '../../shared/pickers/item-single-picker';
import type { DeviceInfo } from '../../work/pickers/picker-records';
import { ChipChoice } from './chip-choice';

interface LargeClassEntry {
  id: string;
  deviceSmallClassDtoList?: Item[] | null;
}

/** Chooses one of the small classes of a large one, or of all. */
@Component({
  selector: 'app-select-class',
  imports: [ChipChoice, IonContent, ModalHeader, QuickSearch, RecordLoading],
  template: `
    <ion-header modalTitle (cancelled)="close()" (confirmed)="close(choice())" />
    <ion-content>
      <app-quick-search hint="设备名称" (searched)="filter.set($event)" />
      <app-record-loading [record]="classes" />
      <app-chip-choice [items]="offered()" [picked]="choice().id" (pick)="choice.set($event)" />
    </ion-content>
  `,
})
export class SelectClass {
  private readonly server = inject(Server);
  /** The present choice, with the large class. */
  readonly selectDevice = input<DeviceInfo>({});
  readonly close = overlayClose<Partial<Item>>();

  protected readonly filter = signal('');
  protected readonly classes = new PageRecord<LargeClassEntry[]>((options) =>
    this.server.post('/api/device/device-class/list', {}, options),
  );
  protected readonly offered = computed(() => {
    const { largeClassId } = this.selectDevice();
    return (this.classes.data() ?? [])
      .filter(({ id }) => !largeClassId || id === largeClassId)
      .flatMap(({ deviceSmallClassDtoList }) => deviceSmallClassDtoList ?? [])
      .filter(({ name }) => name.includes(this.filter().trim()));
  });
  protected readonly choice = linkedSignal((): Partial<Item> => {
    const { smallClassId, smallClassName } = this.selectDevice();
    return { id: smallClassId, name: smallClassName };
  });

  constructor() {
    void this.classes.open();
  }
}
