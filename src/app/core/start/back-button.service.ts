import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { App } from '@capacitor/app';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { goBack } from '../pages/leave-page';
import { MessageService } from '../pages/message.service';

/** Pages from which the app is left. */
const exitPages = ['/user/login', '/home/main', '/home/wendro', '/home/message', '/home/my'];
const secondPressWithin = 1500;
const overlays = ':is(ion-modal, ion-popover, ion-action-sheet, ion-alert):not(.overlay-hidden)';

/** Android's back button: one screen back, or out of the app on the second press. */
@Service()
export class BackButtonService {
  private readonly platform = inject(Platform);
  private readonly router = inject(Router);
  private readonly nav = inject(NavController);
  private readonly messages = inject(MessageService);
  private lastPress = -Infinity;

  init(): void {
    // After open overlays, which have 100, but in place of Ionic's own step back, which has 0.
    this.platform.backButton.subscribeWithPriority(1, () => this.press());
  }

  private press(): void {
    // Ionic closes them itself, but not while a toast or the loading overlay lies over them.
    const overlay = [...document.querySelectorAll<HTMLIonModalElement>(overlays)].at(-1);
    if (overlay) {
      // A question may need its answer; a form can always be left.
      const isForm = overlay.localName === 'ion-modal';
      if (isForm || overlay.backdropDismiss) void overlay.dismiss();
      return;
    }
    const [page] = this.router.url.split('?');
    if (!exitPages.includes(page)) {
      // The browser's history would lead to pages that were left.
      void goBack(this.nav);
    } else if (Date.now() - this.lastPress < secondPressWithin) {
      void this.messages.hideToast();
      void App.exitApp();
    } else {
      this.lastPress = Date.now();
      void this.messages.presentToast('再按一次退出应用', secondPressWithin);
    }
  }
}
