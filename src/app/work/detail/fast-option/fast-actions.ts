import { inject, Service, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { MessageService } from '../../../core/pages/message.service';
import { once } from '../../../core/pages/once';
import { Overlays } from '../../../core/pages/overlays';
import { typedDialog } from '../../../shared/pages/typed-dialog';
import { topMenu } from '../../../shared/pickers/modal-animations';
import type { WorkDetail } from '../../work-record';
import { OpenWork } from '../open-work';
import { fastOptions, type FastOption, type ReasonAction } from './fast-options';

/** The shade is the page's own, so that it stays on from the menu to the dialog. */
const dialog = { ...typedDialog, showBackdrop: false };

/** The steps back and aside, behind the page's menu button. */
@Service({ autoProvided: false })
export class FastActions {
  private readonly opened = inject(OpenWork);
  private readonly overlays = inject(Overlays);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);

  /** Whether a shade covers the page. */
  readonly backgroudGray = signal(false);

  readonly fastOption = once(async () => {
    const work = this.opened.work();
    if (!work) return;
    this.backgroudGray.set(true);
    const taken = await this.chooseAndTake(work).finally(() => this.backgroudGray.set(false));
    if (taken) void this.messages.presentToast(`${taken}成功`);
  });

  /** Resolves with the name of the step, unless there was none. */
  private async chooseAndTake(work: WorkDetail): Promise<string | undefined> {
    const { FastOptionMenu } = await import('../../../shared/pages/fast-option-menu');
    const option = await this.overlays.openModal(
      FastOptionMenu<FastOption>,
      { options: fastOptions(work, this.opened.context()) },
      { ...topMenu, showBackdrop: false },
    );
    if (!option) return undefined;
    if (option.action === 'turnHandleWork') return this.turnHandleWork(work);
    if (option.action === 'delayWork') return this.delayWork(work);
    return this.giveReason(work, option.action);
  }

  private async turnHandleWork({ workId, serviceCorp }: WorkDetail): Promise<undefined> {
    const queryParams = { workId, serviceCorp, type: 'turn' };
    await this.nav.navigateForward('/wendro/handle/to-handle', { queryParams });
  }

  private async delayWork(work: WorkDetail) {
    const { DelayReason } = await import('./delay-reason');
    const title = '工单延期';
    const url = '/api/wendro/work-delay/delay';
    return (await this.overlays.openModal(DelayReason, { work, title, url }, dialog)) && title;
  }

  private async giveReason(work: WorkDetail, action: ReasonAction) {
    const { WorkReason } = await import('./work-reason');
    return (await this.overlays.openModal(WorkReason, { work, ...action }, dialog)) && action.title;
  }
}
