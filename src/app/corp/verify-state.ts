import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { chevronForward } from 'ionicons/icons';
import { whileHere } from '../core/pages/leave-page';
import { MessageService } from '../core/pages/message.service';
import { once } from '../core/pages/once';
import { StartupService } from '../core/session/startup.service';
import { UserService } from '../core/session/user.service';
import type { CorpRecord } from './corp-record';

export const applied = '该企业已经申请认证，请等待审核结果!';

/** Whether a corporation is verified; from here one of its administrators applies for it. */
@Component({
  selector: 'app-verify-state',
  imports: [IonBadge, IonIcon],
  template: `
    @switch (corp().verify) {
      @case (1) {
        <ion-badge class="state">已认证</ion-badge>
      }
      @case (0) {
        <button type="button" (click)="corpVerify()">
          <ion-badge class="state state-flag">
            未认证
            <ion-icon [icon]="chevronForward" />
          </ion-badge>
        </button>
      }
    }
  `,
  styles: `
    :host {
      display: block;
      text-align: end;
    }

    /* The label is as small as others, its touch area isn't. */
    button {
      margin: -10px;
      padding: 10px;
      background: none;
    }

    ion-icon {
      margin-inline: 2px -3px;
      vertical-align: -1.5px;
    }
  `,
})
export class VerifyState {
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  private readonly messages = inject(MessageService);
  private readonly startup = inject(StartupService);
  private readonly userInfo = inject(UserService).userInfo;

  readonly corp = input.required<CorpRecord>();
  protected readonly chevronForward = chevronForward;

  protected readonly corpVerify = once(async () => {
    const corp = this.corp();
    if (!corp.admin || !(await whileHere(this.router, this.startup.isComplete()))) return;
    if (!this.userInfo().isUserReal) {
      return this.messages.presentToast('您需要先进行个人实名认证!');
    }
    if (corp.verifyAppStatus) {
      return this.messages.presentToast(applied);
    }
    const { corpId, corpName, address, district = '', provinceName = '', cityName = '' } = corp;
    // A city's code is the start of its districts' codes.
    const city = { cityCode: district.slice(0, 4), region: provinceName + cityName };
    const queryParams = { corpId, ...city, corpName, address };
    await this.nav.navigateForward('/my/corp/verify', { queryParams });
  });
}
