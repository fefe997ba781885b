import { Component, computed, inject, input, signal, type OnInit } from '@angular/core';
import { once } from '../../core/pages/once';
import { overlayClose } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import type { Item } from '../../shared/pickers/item-single-picker';
import { ColumnPicker, type Choice, type Heading } from './column-picker';
import type { DeviceInfo } from './picker-records';

interface Brand extends Item {
  deviceModelDtoList?: Item[];
}

/** Chooses the brand of a device and, below it, the model. */
@Component({
  selector: 'app-device-brand-selector',
  imports: [ColumnPicker],
  template: `
    <app-column-picker
      [headings]="brands()"
      [isLoading]="loadData.busy()"
      [selected]="preset()"
      [canChooseHeader]="canChooseHeader()"
      [canAdd]="isAllowCreate()"
      [tapCloses]="!isForQuery()"
      (closed)="choose($event?.heading, $event?.item)"
    />
  `,
})
export class DeviceBrandSelector implements OnInit {
  private readonly server = inject(Server);

  /** The present choice, with the small class and the demander. */
  readonly selectedDevice = input<DeviceInfo>({});
  readonly isAllowCreate = input(false);
  /** Whether a brand alone will do. */
  readonly canChooseHeader = input(false);
  readonly isForQuery = input(false);
  readonly close = overlayClose<DeviceInfo>();

  protected readonly brands = signal<readonly Heading[] | undefined>(undefined);
  protected readonly preset = computed((): Choice => {
    const { brandId, modelId = '', modelName = '' } = this.selectedDevice();
    return { headingId: brandId, item: { id: modelId, name: modelName } };
  });

  ngOnInit(): void {
    void this.loadData();
  }

  protected readonly loadData = once(async () => {
    const { smallClassId, demanderCorp } = this.selectedDevice();
    const endpoint = '/api/device/device-brand/brand/model/list';
    const query = { smallClassId, corp: demanderCorp };
    const reply = await this.server.post<Brand[] | null>(endpoint, query, {
      needed: true,
      tell: true,
    });
    if (!reply) return;
    const brands = reply.data ?? [];
    this.brands.set(
      brands.map(({ id, name, deviceModelDtoList: items = [] }) => ({ id, name, items })),
    );
  });

  protected choose(brand?: Item, model?: Item): void {
    if (!brand || !model) return this.close();
    this.close({
      ...this.selectedDevice(),
      brandId: brand.id,
      brandName: brand.name,
      modelId: model.id,
      modelName: model.name,
    });
  }
}
