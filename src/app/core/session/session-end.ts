import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { MessageService } from '../pages/message.service';
import { once } from '../pages/once';
import { TokenService } from '../server/token.service';
import { UserService } from './user.service';

/** Leads to the sign-in when the server no longer knows the session; many calls may find out at once. */
@Service()
export class SessionEnd {
  private readonly router = inject(Router);
  private readonly messages = inject(MessageService);
  private readonly tokens = inject(TokenService);
  private readonly userService = inject(UserService);
  private readonly nav = inject(NavController);

  readonly run = once(async () => {
    // Calls of the last user's pages may still be refused while the next one signs in or registers.
    if (this.router.url.startsWith('/user/') && !this.tokens.get().token) return;
    if (!['/', '/user/login'].includes(this.router.url)) {
      void this.messages.presentToast('未登录或登录已过期，请重新登录。', 2000);
    }
    this.userService.clear();
    closeOverlays();
    // The first try fails when the user opens another page at this moment.
    if (!(await this.nav.navigateRoot('/user/login'))) await this.nav.navigateRoot('/user/login');
  });
}

/** Overlays would stay in front of the next page. */
function closeOverlays(): void {
  const open = document.querySelectorAll<HTMLIonModalElement>(
    'ion-modal, ion-popover, ion-alert, ion-action-sheet',
  );
  for (const overlay of open) void overlay.dismiss();
}
