import { Component, inject, injectAsync } from '@angular/core';
import { SplashScreen } from '@capacitor/splash-screen';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Platform } from '@ionic/angular/platform';
import { repeatLostPictures } from './core/files/lost-pictures';
import { AutoLoginService } from './core/session/auto-login.service';
import { BackButtonService } from './core/start/back-button.service';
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
  private readonly backButton = inject(BackButtonService);
  private readonly autoLogin = inject(AutoLoginService);
  // Not needed for the first screen, so they come after it.
  private readonly push = injectAsync(() =>
    import('./core/inbox/push.service').then((m) => m.JPushService),
  );
  private readonly version = injectAsync(() =>
    import('./core/start/version.service').then((m) => m.VersionService),
  );
  private readonly leftSessions = injectAsync(() =>
    import('./core/session/left-sessions').then((m) => m.LeftSessions),
  );
  private readonly rows = injectAsync(() =>
    import('./shared/rows/rows-ahead').then((m) => m.RowsAhead),
  );

  constructor() {
    repeatLostPictures();
    void this.start();
  }

  private async start(): Promise<void> {
    await this.platform.ready();
    this.statusBar.initDefaultStyle();
    void SplashScreen.hide();
    this.backButton.init();
    this.autoLogin.initIntervalJob();
    void (await this.push()).init();
    void (await this.version()).checkVersion();
    (await this.leftSessions()).resume();
    await new Promise((isQuiet) => setTimeout(isQuiet, 5000));
    await (await this.rows()).draw();
  }
}
