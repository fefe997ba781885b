import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { whileHere } from '../../core/pages/leave-page';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { Overlays } from '../../core/pages/overlays';
import { withTimeout } from '../../core/pages/waiting';
import { Access } from '../../core/session/access';
import { WendroRight } from '../../core/session/right-codes';
import { StartupService } from '../../core/session/startup.service';
import { UserService } from '../../core/session/user.service';

/** How long a tap waits for the user's corporations. */
const patience = 10_000;

/** Leads the user to the form for new work that his rights and his corporation allow. */
@Service()
export class WorkCreation {
  private readonly access = inject(Access);
  private readonly startup = inject(StartupService);
  private readonly userService = inject(UserService);
  private readonly overlays = inject(Overlays);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);

  /** The tap is where the choice opens, when there is one. */
  readonly createWork = once(async (tap: Event) => {
    if (!(await whileHere(this.router, this.startup.isComplete()))) return;
    const integrating = this.userService.isKlIntegrating();
    if (!this.access.can(WendroRight.WORK_ADD)) {
      return integrating
        ? this.open('/kl/work/case-add')
        : this.messages.presentToast('没有新建工单权限，请联系管理员!');
    }
    if (!(await whileHere(this.router, this.areRolesTold()))) return;
    const corp = this.userService.currentCorp();
    const demander = corp.serviceDemander === 'Y';
    const provider = corp.serviceProvider === 'Y';
    if (provider && (demander || integrating)) return this.presentPopover(tap);
    if (demander) return this.open('/wendro/demander-add');
    if (provider) return this.open('/wendro/service-add');
    return this.messages.presentToast('暂不支持普通用户建单！');
  });

  /** On a weak network the corporation and its roles come later than the user's rights. */
  private async areRolesTold(): Promise<boolean> {
    const corp = this.userService.currentCorp;
    const isTold = () => corp().serviceProvider !== undefined;
    if (isTold()) return true;
    // The server may have refused the corporation itself.
    if (!corp().corpId) {
      await this.messages.loadingWhile(withTimeout(this.startup.complete(), patience));
    }
    if (corp().corpId) await this.userService.initCurrentCorpType({ busy: true });
    else this.messages.tellLost();
    return isTold();
  }

  private async presentPopover(event: Event): Promise<void> {
    const { WorkCreatePopover } = await import('../../shared/popovers/work-create-popover');
    await this.overlays.openPopover(WorkCreatePopover, {}, { event, translucent: true });
  }

  private async open(form: string): Promise<void> {
    await this.nav.navigateForward(form);
  }
}
