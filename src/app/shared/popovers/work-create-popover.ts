import { Component, computed, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { overlayClose } from '../../core/pages/overlays';
import { UserService } from '../../core/session/user.service';
import { MenuList } from './menu-list';

/** Leads to the forms for new work that the current corporation may fill in. */
@Component({
  selector: 'vek-wendro-work-create-popover',
  imports: [MenuList],
  template: `<app-menu-list [entries]="entries()" (picked)="open($event.form)" />`,
})
export class WorkCreatePopover {
  readonly close = overlayClose<never>();
  private readonly navigation = inject(NavController);
  private readonly users = inject(UserService);

  protected readonly entries = computed(() => {
    const { serviceDemander, serviceProvider } = this.users.currentCorp();
    const provider = serviceProvider === 'Y';
    return [
      { text: '委托商建单', form: '/wendro/demander-add', show: serviceDemander === 'Y' },
      { text: '服务商建单', form: '/wendro/service-add', show: provider },
      {
        text: '新建CASE',
        form: '/kl/work/case-add',
        show: provider && this.users.isKlIntegrating(),
      },
    ].filter(({ show }) => show);
  });

  protected open(form: string): void {
    void this.navigation.navigateForward(form);
    this.close();
  }
}
