import { Component, computed, input } from '@angular/core';
import { overlayClose } from '../../core/pages/overlays';
import { MenuList } from './menu-list';

/** Chooses one machine of several by its serial number. */
@Component({
  selector: 'app-kl-work-choose-serial-popover',
  imports: [MenuList],
  template: `<app-menu-list [entries]="entries()" (picked)="close($event.text)" />`,
})
export class SerialChoosePopover {
  readonly serialList = input<readonly string[]>([]);
  readonly close = overlayClose<string>();

  protected readonly entries = computed(() => this.serialList().map((text) => ({ text })));
}
