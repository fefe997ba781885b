import { Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import {
  addCircleOutline,
  arrowUpCircleOutline,
  listOutline,
  logoAlipay,
  logoWechat,
} from 'ionicons/icons';
import { Server } from '../../core/server/server';
import { PageHeader } from '../../shared/pages/page-header';

/** The account's balance, and what can be done with it. */
@Component({
  selector: 'app-wallet',
  imports: [IonContent, IonIcon, IonItem, IonLabel, IonList, PageHeader],
  template: `
    <ion-header pageTitle="钱包" />
    <ion-content>
      <section>
        <p>账户余额（元）</p>
        <strong>{{ money() }}</strong>
      </section>
      @for (group of groups; track $index) {
        <ion-list inset>
          @for (entry of group; track entry.name) {
            <ion-item button detail (click)="open(entry.page)">
              <ion-icon slot="start" color="primary" [icon]="entry.icon" />
              <ion-label>{{ entry.name }}</ion-label>
            </ion-item>
          }
        </ion-list>
      }
    </ion-content>
  `,
  styles: `
    section {
      margin: var(--space-3);
      padding: var(--space-6) var(--space-4);
      border-radius: var(--radius-card);
      background: var(--state-service-tint);
    }

    p {
      margin: 0;
      color: var(--text-muted);
    }

    strong {
      display: block;
      min-height: 1.3em;
      font-size: 2.25rem;
      font-weight: 600;
      line-height: 1.3;
      overflow-wrap: anywhere;
    }
  `,
})
export class WalletPage {
  private readonly nav = inject(NavController);
  private readonly server = inject(Server);

  /** As the server writes it. */
  protected readonly money = signal<string | number>('');
  protected readonly groups = [
    [
      { name: '充值', icon: addCircleOutline, page: '/user/login' },
      { name: '提现', icon: arrowUpCircleOutline, page: '/my/user-info' },
    ],
    [
      { name: '明细', icon: listOutline, page: '/my/wallet/wallet-detail' },
      { name: '绑定支付宝', icon: logoAlipay, page: '/user/login' },
      { name: '绑定微信', icon: logoWechat, page: '/user/login' },
    ],
  ];

  constructor() {
    void this.walBalanceQuery();
  }

  private async walBalanceQuery(): Promise<void> {
    const path = '/api/uas/wallet/balance/walBalanceQuery';
    const reply = await this.server.post<string | number>(path, {}, { needed: true, tell: true });
    this.money.set(reply?.data ?? '');
  }

  protected open(page: string): void {
    void this.nav.navigateForward(page);
  }
}
