import { Component, inject } from '@angular/core';
import { SplashScreen } from '@capacitor/splash-screen';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Platform } from '@ionic/angular/platform';
import { AutoLoginService } from './core/auto-login.service';
import { BackButtonService } from './core/back-button.service';
import { JPushService } from './core/push.service';
import { VersionService } from './core/version.service';
import { StatusbarService } from './platform/status-bar';

@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet],
  template: ` <ion-app><ion-router-outlet class="root-outlet qr-scanner-close" /></ion-app> `,
  styles: `
    .qr-scanner-open {
      display: none !important;
    }
  `,
})
export class App {
  private readonly platform = inject(Platform);
  private readonly statusBar = inject(StatusbarService);
  private readonly push = inject(JPushService);
  private readonly backButton = inject(BackButtonService);
  private readonly autoLogin = inject(AutoLoginService);
  private readonly version = inject(VersionService);

  constructor() {
    void this.start();
  }

  private async start(): Promise<void> {
    await this.platform.ready();
    this.statusBar.initDefaultStyle();
    void SplashScreen.hide();
    void this.push.init();
    this.backButton.init();
    this.autoLogin.initIntervalJob();
    void this.version.checkVersion();
  }
}
