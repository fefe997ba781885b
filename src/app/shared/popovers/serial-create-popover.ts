import { Component } from '@angular/core';
import { overlayClose } from '../../core/pages/overlays';
import { Utils } from '../../core/texts/utils';
import { MenuList } from './menu-list';

/** Makes up a serial number for a machine that bears none. */
@Component({
  selector: 'vek-wendro-auto-create-serial-popover',
  imports: [MenuList],
  template: `<app-menu-list [entries]="[{ text: '自动生成' }]" (picked)="create()" />`,
})
export class SerialCreatePopover {
  readonly close = overlayClose<{ serial: string }>();

  /** The time to the second, and four random characters, since others may tap in the same second. */
  protected create(): void {
    const second = Utils.getYMDHMS().replace(/\D/g, '');
    this.close({ serial: second + Utils.randomWord(4).toUpperCase() });
  }
}
