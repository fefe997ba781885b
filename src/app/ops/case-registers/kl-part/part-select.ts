import { Component, computed, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { overlayClose } from '../../../core/pages/overlays';
import { QuickSearch } from '../../../shared/lists/quick-search';
import { ModalHeader } from '../../../shared/pages/modal-header';
import { PickList } from '../../../shared/pickers/pick-list';
import type { LookupItem } from './part-replace';

export interface SelectedPart {
  partCode: string;
  partName: string;
}

/** Chooses one of many parts by its name; a tap on it is the choice. */
@Component({
  selector: 'app-kl-part-select',
  imports: [IonContent, ModalHeader, PickList, QuickSearch],
  template: `
    <ion-header
      modalTitle="选择备件"
      [ready]="!!selected()?.partCode"
      (cancelled)="close()"
      (confirmed)="close(selected())"
    />
    <ion-content>
      <app-quick-search hint="请输入备件名称搜索" (searched)="search.set($event)" />
      <app-pick-list
        key="partCode"
        name="partName"
        [picked]="selected()"
        [rows]="rows()"
        (pick)="close($event)"
      />
    </ion-content>
  `,
})
export class PartSelect {
  readonly selected = input<SelectedPart>();
  readonly partList = input<readonly LookupItem[]>([]);
  readonly close = overlayClose<SelectedPart>();

  /** Undefined until the user has searched: then there is only what was chosen before. */
  protected readonly search = signal<string | undefined>(undefined);
  protected readonly rows = computed((): SelectedPart[] => {
    const text = this.search()?.trim().toUpperCase();
    const selected = this.selected();
    if (text === undefined) return selected?.partCode ? [selected] : [];
    return this.partList()
      .filter(({ name = '' }) => name.toUpperCase().includes(text))
      .slice(0, 50)
      .map(({ code, name }) => ({ partCode: code, partName: name }));
  });
}
