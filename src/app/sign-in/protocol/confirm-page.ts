import { Component, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { App } from '@capacitor/app';
import { Capacitor } from '@capacitor/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import type { Subscription } from 'rxjs';
import { once } from '../../core/pages/once';
import { onPageOpen } from '../../core/pages/page-open';
import { Server } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { CheckService } from './check.service';
import type { ProtocolInfo } from './protocol-info';

@Component({
  selector: 'app-protocol-confirm',
  imports: [IonButton, IonCard, IonContent, IonFooter, IonHeader, IonTitle, IonToolbar, RouterLink],
  template: `
    <ion-header>
      <ion-toolbar><ion-title>温馨提示</ion-title></ion-toolbar>
    </ion-header>
    <ion-content>
      <ion-card>
        <p>
          感谢您选择使用Qorra服务！我们依据最新法律法规及监管政策要求，更新了相关协议及隐私政策，特此向你推送本提示。
        </p>
        <p>
          请您务必仔细阅读
          @for (protocol of protocols(); track protocol.id) {
            <a routerLink="/protocol/protocolAndPrivacy" [queryParams]="protocol">
              {{ protocol.name }}
            </a>
            {{ $last ? '' : '、' }}
          }
        </p>
        <p>我们将按法律法规要求，采取相应安全保护措施，尽力保护您的个人信息安全可控。</p>
      </ion-card>
    </ion-content>
    <ion-footer>
      <ion-toolbar>
        <div class="actions">
          <ion-button fill="clear" color="medium" (click)="disagree()">不同意，退出</ion-button>
          <ion-button (click)="agree()">同意并继续</ion-button>
        </div>
      </ion-toolbar>
    </ion-footer>
  `,
  styles: `
    ion-card {
      padding: var(--space-1) var(--space-4);
      line-height: 1.7;
    }
    a {
      margin: -10px 0;
      padding: 10px 0;
      text-decoration: none;
    }
  `,
})
export class ConfirmPage {
  private readonly server = inject(Server);
  private readonly userService = inject(UserService);
  private readonly checkService = inject(CheckService);
  private readonly nav = inject(NavController);
  private readonly platform = inject(Platform);
  private readonly outlet = inject(IonRouterOutlet);
  private backButton?: Subscription;

  protected readonly protocols = signal<readonly ProtocolInfo[]>([]);

  constructor() {
    onPageOpen(({ json }) => this.protocols.set(readProtocols(json)));
  }

  /** The page can only be left by an answer. */
  ionViewDidEnter(): void {
    this.backButton = this.platform.backButton.subscribeWithPriority(100, () => undefined);
    this.outlet.swipeGesture = false;
  }

  ionViewWillLeave(): void {
    this.backButton?.unsubscribe();
    this.outlet.swipeGesture = true;
  }

  protected readonly agree = once(async () => {
    const { userId } = this.userService.userInfo();
    const signature = { userId, protocolIds: this.protocols().map(({ id }) => id) };
    if (!(await this.server.post('/api/uas/protocol/sign-toc', signature, { busy: true }))) return;
    if (await this.nav.pop()) await this.checkService.checkPassword();
    // Opened afresh, there is no page to return to; the home page makes its own checks.
    else await this.nav.navigateRoot('/');
  });

  protected async disagree(): Promise<void> {
    if (Capacitor.getPlatform() === 'android') await App.exitApp();
    else await this.nav.navigateRoot('/user/login');
  }
}

/** None when the address holds no list of them. */
function readProtocols(json = ''): ProtocolInfo[] {
  try {
    const protocols = JSON.parse(json) as (ProtocolInfo | null)[];
    return protocols.filter((one) => !!one);
  } catch {
    return [];
  }
}
