import { Component, computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonNote } from '@ionic/angular/ion-note';
import { NavController } from '@ionic/angular/nav-controller';
import { JPushService } from '../../core/inbox/push.service';
import { whileHere } from '../../core/pages/leave-page';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { BaiduMapService } from '../../core/place/map.service';
import { askNow } from '../../core/records/keep-loading';
import { TokenService } from '../../core/server/token.service';
import { LoginService } from '../../core/session/login.service';
import { UserService } from '../../core/session/user.service';
import { PageHeader } from '../../shared/pages/page-header';
import { isDeveloper } from './developer';

/** Password and sign-out. */
@Component({
  selector: 'app-setting',
  imports: [IonButton, IonContent, IonItem, IonLabel, IonList, IonNote, PageHeader],
  template: `
    <ion-header pageTitle="设置" />
    <ion-content>
      <ion-list inset>
        <ion-item>
          <ion-label>手机号码</ion-label>
          <ion-note slot="end" color="medium">{{ user().mobile }}</ion-note>
        </ion-item>
        <ion-item button detail (click)="toChangeOrSetPassword()">
          <ion-label>{{ isExistPassword() ? '修改密码' : '设置密码' }}</ion-label>
        </ion-item>
      </ion-list>
      @if (isDeveloper()) {
        <ion-list inset>
          <ion-item button detail lines="none" (click)="openDeveloperPage()">
            <ion-label>开发者模式</ion-label>
          </ion-item>
        </ion-list>
      }
      <div class="actions">
        <ion-button fill="outline" (click)="logOut()">退出登录</ion-button>
      </div>
    </ion-content>
  `,
})
export class SettingPage {
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  private readonly loginService = inject(LoginService);
  private readonly tokenService = inject(TokenService);
  private readonly userService = inject(UserService);
  private readonly messages = inject(MessageService);
  private readonly jPushService = inject(JPushService);
  private readonly map = inject(BaiduMapService);

  protected readonly user = this.userService.userInfo;
  protected readonly isDeveloper = computed(() => isDeveloper(this.user()));
  protected readonly isExistPassword = signal(!!this.user().existPassword);

  async ionViewWillEnter(): Promise<void> {
    const exists = await this.userService.isExistPassword();
    if (exists !== undefined) this.isExistPassword.set(exists);
  }

  protected readonly toChangeOrSetPassword = once(async () => {
    // If the server doesn't tell, the row's own text counts.
    const told = askNow(
      async (options) =>
        (await this.userService.isExistPassword(options)) ?? this.isExistPassword(),
    );
    const exists = await whileHere(this.router, this.messages.loadingWhile(told));
    if (exists === undefined) return;
    if (exists) await this.nav.navigateForward('/my/setting/change-password');
    else await this.nav.navigateForward('/user/forget', { queryParams: { formSetting: true } });
  });

  protected openDeveloperPage(): void {
    void this.nav.navigateForward('/my/setting/develop');
  }

  /** Signs out at once, even without a network. */
  protected readonly logOut = once(async () => {
    const userId = this.user().userId ?? this.tokenService.get().userId ?? '';
    this.jPushService.unRegJPush(userId);
    this.map.stopUploading();
    void this.loginService.logout();
    // Last, since the calls above need the user and his token.
    this.userService.clear();
    await this.nav.navigateRoot('/user/login');
  });
}
