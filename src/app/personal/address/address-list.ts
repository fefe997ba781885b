import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { PageRecord } from '../../core/records/page-record';
import { onTopic } from '../../core/records/topics';
import { Server } from '../../core/server/server';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { UserAddressChanged, type UserAddress } from './user-address';

/** The user's postal addresses. */
@Component({
  selector: 'my-user-address',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonItem,
    IonLabel,
    IonList,
    PageHeader,
    RecordLoading,
  ],
  template: `
    <ion-header pageTitle="我的地址">
      <ion-buttons slot="end">
        <ion-button (click)="addNewAddr()">添加新地址</ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content>
      <app-record-loading [record]="addresses" />
      @if (addresses.data()?.length) {
        <ion-list inset>
          @for (address of addresses.data(); track address.addrIdStr) {
            <ion-item>
              <ion-label>
                @if (address.isDefault === '1') {
                  <small>[默认]</small>
                }
                {{ address.provinceName }}{{ address.cityName }}{{ address.districtName }}
                {{ address.detail }}
              </ion-label>
              <ion-button slot="end" fill="clear" (click)="editAddr(address)">编辑</ion-button>
            </ion-item>
          }
        </ion-list>
      }
    </ion-content>
  `,
  styles: `
    ion-label {
      white-space: normal;
      line-height: 1.4;
    }

    small {
      color: var(--state-engineer);
      font-size: var(--text-sm);
    }

    ion-item ion-button {
      position: relative;
      --padding-start: var(--space-3);
      --padding-end: 0;
      min-height: 44px;
      margin-inline: var(--space-3) 0;
      font-size: var(--text-md);
    }

    /* Parts the address from its button. */
    ion-item ion-button::before {
      content: '';
      position: absolute;
      inset: 14px auto 14px 0;
      border-inline-start: 1px solid var(--ion-border-color);
    }
  `,
})
export class AddressList {
  private readonly nav = inject(NavController);
  private readonly server = inject(Server);

  protected readonly addresses = new PageRecord(async (options) => {
    const reply = await this.server.get<UserAddress[]>('/api/uas/address/list', options);
    return reply && { data: reply.data ?? [] };
  });

  constructor() {
    void this.addresses.open();
    onTopic(UserAddressChanged, () => void this.addresses.reload({ needed: true }));
  }

  protected addNewAddr(): void {
    void this.nav.navigateForward('/my/user-info/user-address-add');
  }

  protected editAddr({ addrIdStr: addrId }: UserAddress): void {
    void this.nav.navigateForward('/my/user-info/user-address-mod', { queryParams: { addrId } });
  }
}
