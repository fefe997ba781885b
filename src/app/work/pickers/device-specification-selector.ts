import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { overlayClose } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import type { Page } from '../../core/server/server-reply';
import type { Item } from '../../shared/pickers/item-single-picker';
import { SearchList } from '../../shared/pickers/search-list';
import { EntryPicker } from './entry-picker';
import type { DeviceSpecification } from './picker-records';

/** Chooses one of the specifications that devices of a small class come in. */
@Component({
  selector: 'app-device-specification-selector',
  imports: [EntryPicker],
  template: `
    <app-entry-picker
      title="选择设备规格"
      hint="可输入规格名称搜索"
      noun="新规格"
      [entries]="specifications"
      [selected]="preset()"
      [canAdd]="isAllowCreate()"
      (closed)="chooseSpecification($event)"
    />
  `,
})
export class DeviceSpecificationSelector implements OnInit {
  private readonly server = inject(Server);

  /** The present choice, with the small class. */
  readonly selected = input<Partial<DeviceSpecification>>({});
  readonly isAllowCreate = input(false);
  readonly close = overlayClose<DeviceSpecification>();

  protected readonly specifications = new SearchList<Item>((matchFilter, pager, options) => {
    const { smallClassId } = this.selected();
    const query = { smallClassId, matchFilter, enabled: 'Y', ...pager };
    return this.server.post<Page<Item>>('/api/device/device-specification/query', query, options);
  }, 'empty page');

  protected readonly preset = computed(() => {
    const { id, name } = this.selected();
    return id && name ? { id, name } : undefined;
  });

  ngOnInit(): void {
    void this.specifications.reload();
  }

  protected chooseSpecification(specification?: Item): void {
    if (!specification) return this.close();
    const { id, name } = specification;
    this.close({ ...this.selected(), id, name });
  }
}
