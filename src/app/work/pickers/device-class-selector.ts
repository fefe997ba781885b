import { Component, computed, inject, input, signal, type OnInit } from '@angular/core';
import { once } from '../../core/pages/once';
import { overlayClose } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import type { Item } from '../../shared/pickers/item-single-picker';
import { ColumnPicker, none, type Choice, type Heading } from './column-picker';
import type { DeviceClass } from './picker-records';

interface LargeClass extends Item {
  deviceSmallClassDtoList?: Item[];
}

/** Chooses a large class of devices and one of its small ones. */
@Component({
  selector: 'app-device-class-selector',
  imports: [ColumnPicker],
  template: `
    <app-column-picker
      [headings]="classes()"
      [isLoading]="loadData.busy()"
      [selected]="preset()"
      [canChooseHeader]="canChooseHeader()"
      (closed)="choose($event?.heading, $event?.item)"
    />
  `,
})
export class DeviceClassSelector implements OnInit {
  private readonly server = inject(Server);

  readonly selectedDeviceClass = input<Partial<DeviceClass>>({});
  /** The demander whose classes are offered. */
  readonly corpId = input<string>();
  /** Whether a large class alone will do; then the small one has to be chosen anew each time. */
  readonly canChooseHeader = input(false);
  readonly close = overlayClose<DeviceClass>();

  protected readonly classes = signal<readonly Heading[] | undefined>(undefined);
  protected readonly preset = computed((): Choice => {
    const { largeClassId, smallClassId, smallClassName = '' } = this.selectedDeviceClass();
    const marked = smallClassId && !this.canChooseHeader();
    const item = marked ? { id: smallClassId, name: smallClassName } : none;
    return { headingId: largeClassId, item };
  });

  ngOnInit(): void {
    void this.loadData();
  }

  protected readonly loadData = once(async () => {
    const endpoint = '/api/device/device-class/list';
    const query = { corpId: this.corpId() };
    const reply = await this.server.post<LargeClass[] | null>(endpoint, query, {
      needed: true,
      tell: true,
    });
    if (!reply) return;
    const classes = reply.data ?? [];
    this.classes.set(
      classes.map(({ id, name, deviceSmallClassDtoList: items = [] }) => ({ id, name, items })),
    );
  });

  protected choose(large?: Item, small?: Item): void {
    if (!large || !small) return this.close();
    this.close({
      largeClassId: large.id,
      largeClassName: large.name,
      smallClassId: small.id,
      smallClassName: small.name,
    });
  }
}
