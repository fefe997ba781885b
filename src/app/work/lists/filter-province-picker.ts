import { Component, inject, signal } from '@angular/core';
import { overlayClose } from '../../core/pages/overlays';
import { PagedList } from '../../core/records/paged-list';
import { Server } from '../../core/server/server';
import { PagedContent } from '../../shared/lists/paged-content';
import { ModalHeader } from '../../shared/pages/modal-header';
import { PickList } from '../../shared/pickers/pick-list';
import { wholeList } from '../../shared/pickers/whole-list';

export interface Province {
  value: string;
  label: string;
}

@Component({
  selector: 'app-wendro-work-filter-province-select',
  imports: [ModalHeader, PagedContent, PickList],
  template: `
    <ion-header modalTitle="选择省份" (cancelled)="close()" (confirmed)="close(picked())" />
    <ion-content [pagedList]="provinceList" [pull]="false">
      <app-pick-list
        key="value"
        name="label"
        [rows]="provinceList.rows()"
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
  protected readonly provinceList = new PagedList<Province>(
    wholeList((options) => this.server.get<Province[]>('/api/uas/area/province/list', options)),
  );

  constructor() {
    void this.provinceList.reload({ tell: true });
  }
}
