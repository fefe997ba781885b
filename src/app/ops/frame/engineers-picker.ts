import { Component, inject, input, linkedSignal, type OnInit } from '@angular/core';
import { overlayClose } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import { PagedContent } from '../../shared/lists/paged-content';
import { QuickSearch } from '../../shared/lists/quick-search';
import { ModalHeader } from '../../shared/pages/modal-header';
import { PickedChips } from '../../shared/pickers/picked-chips';
import { SearchList } from '../../shared/pickers/search-list';
import { TickList } from '../../shared/pickers/tick-list';
import { engineers } from './lookups';
import type { Engineer } from './picker-records';

/** Chooses any number of the maker's engineers. */
@Component({
  selector: 'app-kl-engineer-multiple-selector',
  imports: [ModalHeader, PagedContent, PickedChips, QuickSearch, TickList],
  template: `
    <ion-header modalTitle="选择工程师" (cancelled)="close()" (confirmed)="close(picked())" />
    <ion-content [pagedList]="engineerList">
      <app-picked-chips name="engineerName" [rows]="picked()" (removed)="ticks.toggle($event)" />
      <app-quick-search hint="根据 姓名 搜索~" (searched)="engineerList.search($event)" />
      <app-tick-list
        #ticks
        key="engineerId"
        name="engineerName"
        [rows]="engineerList.rows()"
        [(picked)]="picked"
      />
    </ion-content>
  `,
})
export class EngineersPicker implements OnInit {
  readonly checkedEngineerList = input<readonly Engineer[]>([]);
  readonly close = overlayClose<readonly Engineer[]>();

  protected readonly picked = linkedSignal(this.checkedEngineerList);
  protected readonly engineerList = new SearchList(engineers.find(inject(Server), {}));

  ngOnInit(): void {
    void this.engineerList.reload();
  }
}
