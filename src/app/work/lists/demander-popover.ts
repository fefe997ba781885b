import { Component, computed, input } from '@angular/core';
import { overlayClose } from '../../core/pages/overlays';
import { MenuList } from '../../shared/popovers/menu-list';
import type { Demander } from './work-filter';

const all: Demander = { demanderCorp: 0, demanderCorpName: '全部' };

@Component({
  selector: 'app-wendro-demander-select',
  imports: [MenuList],
  template: `<app-menu-list [entries]="entries()" (picked)="close($event.demander)" />`,
})
export class DemanderPopover {
  readonly demanderCorpList = input<readonly Demander[]>([]);
  readonly close = overlayClose<Demander>();

  protected readonly entries = computed(() =>
    [all, ...this.demanderCorpList()].map((demander) => ({
      text: demander.demanderCorpName,
      demander,
    })),
  );
}
