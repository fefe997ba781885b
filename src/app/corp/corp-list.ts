import { Component, inject } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { ellipsisHorizontal } from 'ionicons/icons';
import { once } from '../core/pages/once';
import { PageRecord } from '../core/records/page-record';
import { onTopic } from '../core/records/topics';
import { FileImage } from '../shared/controls/file-image';
import { PageHeader } from '../shared/pages/page-header';
import { RecordLoading } from '../shared/pages/record-loading';
import { CorpTopics } from './corp-record';
import { CorpService } from './corp.service';
import { VerifyState } from './verify-state';

/** The corporations that the user belongs to. */
@Component({
  selector: 'app-corp',
  imports: [
    FileImage,
    IonButton,
    IonButtons,
    IonCard,
    IonContent,
    IonFooter,
    IonIcon,
    IonItem,
    IonLabel,
    IonListHeader,
    IonToolbar,
    PageHeader,
    RecordLoading,
    VerifyState,
  ],
  template: `
    <ion-header pageTitle="企业信息">
      <ion-buttons slot="end">
        <ion-button aria-label="更多操作" (click)="createActionSheet()">
          <ion-icon slot="icon-only" [icon]="ellipsisHorizontal" />
        </ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content>
      <app-record-loading [record]="corps" />
      @for (corp of corps.data(); track corp.corpId) {
        @if ($first) {
          <ion-list-header><ion-label>我的企业</ion-label></ion-list-header>
        }
        <ion-card>
          <ion-item button detail lines="none" (click)="corpInfo(corp.corpId)">
            <ion-label class="ion-text-wrap"
              ><h2>{{ corp.corpName }}</h2></ion-label
            >
          </ion-item>
          <div class="corp">
            <img alt="" none="assets/icon/my/corp/no-logo.svg" [fileId]="corp.logoImg" />
            <p>
              {{ corp.region }}<br />
              {{ corp.address }}<br />
              {{ corp.telephone }}
            </p>
          </div>
          <app-verify-state [corp]="corp" />
        </ion-card>
      }
    </ion-content>
    <ion-footer>
      <ion-toolbar>
        <div class="actions stack">
          <!-- For a user without a corporation this is the main action. -->
          <ion-button
            [fill]="corps.data()?.length === 0 ? 'solid' : 'outline'"
            (click)="registryCorp()"
          >
            注册企业
          </ion-button>
          <ion-button fill="outline" (click)="joinCorp()">加入企业</ion-button>
        </div>
      </ion-toolbar>
    </ion-footer>
  `,
  styles: `
    ion-label h2 {
      font-size: var(--text-lg);
    }

    .corp {
      display: grid;
      grid-template-columns: 56px minmax(0, 1fr);
      gap: var(--space-3);
      padding: 0 var(--space-4);
      color: var(--text-muted);
      font-size: var(--text-sm);
      line-height: 1.5;
    }

    img {
      width: 56px;
      height: 56px;
      border-radius: var(--radius-small);
      object-fit: cover;
    }

    p {
      margin: 0;
      overflow-wrap: anywhere;
    }

    app-verify-state {
      padding: 0 var(--space-4) 14px;
    }
  `,
})
export class CorpList {
  private readonly nav = inject(NavController);
  private readonly actionSheets = inject(ActionSheetController);
  private readonly corpService = inject(CorpService);

  protected readonly corps = new PageRecord((options) => this.corpService.list(options));
  protected readonly ellipsisHorizontal = ellipsisHorizontal;

  constructor() {
    void this.corps.open();
    onTopic(CorpTopics.List, () => this.corps.reload({ needed: true }));
  }

  protected readonly createActionSheet = once(async () => {
    const sheet = await this.actionSheets.create({
      buttons: [
        { text: '加入企业', handler: () => this.joinCorp() },
        { text: '注册企业', handler: () => this.registryCorp() },
        { text: '取消', role: 'cancel' },
      ],
    });
    await sheet.present();
    await sheet.onDidDismiss();
  });

  protected corpInfo(corpId: string): void {
    void this.nav.navigateForward('/my/corp/corp-info', { queryParams: { corpId } });
  }

  protected joinCorp(): void {
    void this.nav.navigateForward('/my/corp/join-corp');
  }

  protected registryCorp(): void {
    void this.nav.navigateForward('/my/corp/registry');
  }
}
