import { Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '../../../environments/environment';
import { Server } from '../../core/server/server';
import { VersionService } from '../../core/start/version.service';
import { PageHeader } from '../../shared/pages/page-header';
import type { ProtocolInfo } from '../../sign-in/protocol/protocol-info';

const { about_footer, application_name, core_version, h5_version, env } = environment;

/** What the app is, and the protocols under which it is used. */
@Component({
  selector: 'app-about',
  imports: [IonContent, IonFooter, IonItem, IonLabel, IonList, PageHeader],
  template: `
    <ion-header pageTitle="关于" />
    <ion-content>
      <img src="favicon.svg" alt="" />
      <h1>{{ appInfo }}</h1>
      <ion-list inset>
        <ion-item button detail (click)="checkVersion()">
          <ion-label>检查更新</ion-label>
        </ion-item>
        @for (protocol of protocolList(); track protocol.id) {
          <ion-item button detail (click)="open(protocol)">
            <ion-label>{{ protocol.name }}</ion-label>
          </ion-item>
        }
      </ion-list>
    </ion-content>
    <ion-footer class="ion-no-border">
      @for (line of footer; track $index) {
        <p>{{ line }}</p>
      }
    </ion-footer>
  `,
  styles: `
    img {
      display: block;
      width: 80px;
      height: 80px;
      margin: 40px auto var(--space-4);
    }

    h1 {
      margin: 0 var(--space-4) var(--space-6);
      font-size: var(--text-md);
      font-weight: 600;
      text-align: center;
    }

    ion-label {
      white-space: normal;
    }

    ion-footer {
      padding: var(--space-3) var(--space-4) calc(var(--space-3) + var(--ion-safe-area-bottom, 0px));
      background: var(--ion-background-color);
      color: var(--text-muted);
      font-size: var(--text-sm);
      text-align: center;
    }

    p {
      margin: var(--space-1) 0 0;
    }
  `,
})
export class AboutPage {
  private readonly nav = inject(NavController);
  private readonly server = inject(Server);

  protected readonly checkVersion = inject(VersionService).checkVersion;
  protected readonly appInfo = `${application_name}\u00a0 V${core_version}-${h5_version}-${env}`;
  private readonly curYear = new Date().getFullYear();
  protected readonly footer = about_footer.map((line) => line.replace('{year}', `${this.curYear}`));
  protected readonly protocolList = signal<readonly ProtocolInfo[]>([]);

  constructor() {
    void this.getProtocol();
  }

  private async getProtocol(): Promise<void> {
    const options = { as: 'anyone', needed: true, tell: true } as const;
    const reply = await this.server.get<ProtocolInfo[]>('/api/uas/protocol/list', options);
    this.protocolList.set(reply?.data ?? []);
  }

  protected open(protocol: ProtocolInfo): void {
    void this.nav.navigateForward('/protocol/protocolAndPrivacy', { queryParams: protocol });
  }
}
