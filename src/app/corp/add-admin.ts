import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { addOutline } from 'ionicons/icons';
import { Overlays } from '../core/pages/overlays';
import { onPageOpen } from '../core/pages/page-open';
import { PageRecord } from '../core/records/page-record';
import { path, Server } from '../core/server/server';
import { ContactItem } from '../shared/cards/contact-item';
import { PageHeader } from '../shared/pages/page-header';
import { RecordLoading } from '../shared/pages/record-loading';
import { ChooseAdmin } from './choose-admin';
import type { CorpAdmin } from './corp-record';

/** Who administers a corporation. */
@Component({
  selector: 'app-add-admin',
  imports: [
    ContactItem,
    IonButton,
    IonContent,
    IonIcon,
    IonLabel,
    IonList,
    IonListHeader,
    PageHeader,
    RecordLoading,
  ],
  template: `
    <ion-header pageTitle="设置管理员" />
    <ion-content>
      <app-record-loading [record]="adminList" />
      @if (adminList.data(); as admins) {
        <ion-list-header><ion-label>超级管理员</ion-label></ion-list-header>
        <ion-list inset>
          @for (admin of admins; track $index) {
            <ion-item [contactName]="admin.userName" [picture]="admin.faceImg" />
          }
          <div role="listitem">
            <ion-button fill="clear" (click)="presentModal()">
              <ion-icon slot="start" [icon]="addOutline" />
              添加
            </ion-button>
          </div>
        </ion-list>
      }
    </ion-content>
  `,
  styles: `
    /* In line with the pictures and names above. */
    ion-button {
      --padding-start: 16px;
      min-height: 48px;
      margin: 0;
      font-size: var(--text-md);
    }

    ion-icon {
      width: 36px;
      margin-inline: 0 16px;
    }
  `,
})
export class AddAdmin {
  private readonly overlays = inject(Overlays);
  private readonly server = inject(Server);

  private corpId = '';
  protected readonly adminList = new PageRecord(async (options) => {
    const address = path`/api/uas/corp-admin/list/${this.corpId}`;
    const reply = await this.server.get<CorpAdmin[] | undefined>(address, options);
    return reply && { data: reply.data ?? [] };
  });
  protected readonly addOutline = addOutline;

  constructor() {
    onPageOpen(({ corpId = '' }) => {
      this.corpId = corpId;
      void this.adminList.open();
    });
  }

  protected async presentModal(): Promise<void> {
    const { corpId } = this;
    const added = await this.overlays.openModal(ChooseAdmin, { corpId });
    if (added) await this.adminList.reload({ needed: true });
  }
}
