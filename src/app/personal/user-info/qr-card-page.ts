import { Component, inject } from '@angular/core';
import { IonAvatar } from '@ionic/angular/ion-avatar';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { PageRecord } from '../../core/records/page-record';
import { Server } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { FileImage } from '../../shared/controls/file-image';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';

/** The user's card, held out to others: the code is as wide as the card allows. */
@Component({
  selector: 'app-show-qr-code',
  imports: [FileImage, IonAvatar, IonCard, IonContent, PageHeader, RecordLoading],
  template: `
    <ion-header pageTitle="二维码名片" />
    <ion-content>
      <ion-card>
        <ion-avatar>
          <img
            alt=""
            [broken]="drawing"
            [fileId]="user().faceImg"
            [none]="user().faceImgUrl ?? drawing"
          />
        </ion-avatar>
        <h2>{{ user().nickname }}</h2>
        <p>{{ user().provinceName }}&nbsp;&nbsp;{{ user().cityName }}</p>
        <div class="code">
          <app-record-loading [record]="qrCode" />
          @if (qrCode.data(); as code) {
            <img alt="二维码" [src]="'data:image/png;base64,' + code" />
          }
        </div>
        <p>扫一扫上面的二维码加我好友</p>
      </ion-card>
    </ion-content>
  `,
  styles: `
    ion-card {
      padding: var(--space-6);
      text-align: center;
    }

    ion-avatar {
      width: 64px;
      height: 64px;
      margin: 0 auto var(--space-3);
    }

    h2 {
      margin: 0;
      color: var(--ion-text-color);
      font-size: var(--text-xl);
      font-weight: 600;
    }

    p {
      margin: var(--space-1) 0 0;
      color: var(--text-muted);
      font-size: var(--text-md);
    }

    .code {
      --loading-height: auto;
      display: grid;
      place-items: center;
      width: min(100%, 340px);
      margin: 0 auto;
      aspect-ratio: 1;
    }

    .code img {
      width: 100%;
      image-rendering: pixelated;
    }
  `,
})
export class QrCardPage {
  private readonly server = inject(Server);
  protected readonly user = inject(UserService).userInfo;
  protected readonly drawing = 'assets/icon/my/user/male-portrait.svg';
  protected readonly qrCode = new PageRecord((options) =>
    this.server.get<string>('/api/uas/account/qrcode', options),
  );

  constructor() {
    void this.qrCode.open();
  }
}
