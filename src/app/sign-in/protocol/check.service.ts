import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { MessageService } from '../../core/pages/message.service';
import { UserService } from '../../core/session/user.service';

/** Reminds a user whose account has no password to set one. */
@Service()
export class CheckService {
  private readonly userService = inject(UserService);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);

  async checkPassword(): Promise<void> {
    // Undefined means that no answer came.
    if ((await this.userService.isExistPassword()) !== false) return;
    const answer = await this.messages.ask({
      header: '提示',
      message: '您暂时还未设置密码。',
      backdropDismiss: false,
      buttons: [
        { text: '下次提醒', role: 'cancel' },
        { text: '立即设置', role: 'set' },
      ],
    });
    if (answer !== 'set') return;
    await this.nav.navigateForward('/user/forget', { queryParams: { formSetting: true } });
  }
}
