import { Component, computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import {
  archiveOutline,
  cloudUploadOutline,
  constructOutline,
  cubeOutline,
  documentTextOutline,
  downloadOutline,
} from 'ionicons/icons';
import { whileHere } from '../../core/pages/leave-page';
import { once } from '../../core/pages/once';
import { onPageOpen, type PageQuery } from '../../core/pages/page-open';
import { PageRecord } from '../../core/records/page-record';
import { Server } from '../../core/server/server';
import { Facts } from '../../shared/cards/facts';
import { infoIcons } from '../../shared/cards/info-icons';
import { CardTabs } from '../../shared/pages/card-tabs';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import type { AtmDeviceDetail } from './atm-device';
import { baseFacts, warningFacts } from './device-facts';

const tabs = [
  { value: 'baseinfo', name: '基本信息' },
  { value: 'YJInfo', name: '预警信息' },
];

/** The pages below /kl/device about the same machine. */
const entries = [
  { name: '设备档案', icon: archiveOutline, page: 'device-archive' },
  { name: '安装记录', icon: downloadOutline, page: 'install-record' },
  { name: '维护和PM记录', icon: constructOutline, page: 'maintain-pm' },
  { name: '升级记录', icon: cloudUploadOutline, page: 'update-record' },
  { name: '最近CASE情况', icon: documentTextOutline, page: 'recent-case' },
  { name: '最近更换备件情况', icon: cubeOutline, page: 'recent-partreplace' },
];

/** A bank's machine, and the ways to its history. */
@Component({
  selector: 'app-atm-device-detail',
  imports: [
    CardTabs,
    Facts,
    IonCard,
    IonContent,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    PageHeader,
    RecordLoading,
  ],
  template: `
    <ion-header pageTitle="设备信息明细" />
    <ion-content>
      <app-record-loading [record]="device" />
      @if (device.data(); as machine) {
        <ion-card>
          <article class="record">
            <span class="where">
              <ion-icon [icon]="icons.model" />{{ machine.deviceModelName }}
            </span>
            <span class="where"> <ion-icon [icon]="icons.serial" />{{ machine.serial }} </span>
            @if (machine.bankName) {
              <span> <ion-icon [icon]="icons.customer" />{{ machine.bankName }} </span>
              <span> <ion-icon [icon]="icons.deviceBranch" />{{ machine.branchName }} </span>
            }
          </article>
        </ion-card>
        <ion-card>
          <app-card-tabs [tabs]="tabs" [(selected)]="selectedTab" />
          <app-facts [rows]="facts()" />
        </ion-card>
      }
      <ion-list inset>
        @for (entry of entries; track entry.name) {
          <ion-item button detail (click)="open(entry.page)">
            <ion-icon slot="start" color="primary" [icon]="entry.icon" />
            <ion-label>{{ entry.name }}</ion-label>
          </ion-item>
        }
      </ion-list>
    </ion-content>
  `,
  styles: `
    app-facts {
      --warning: var(--state-engineer);
      text-autospace: normal;
    }
  `,
})
export class AtmDeviceDetailPage {
  private readonly server = inject(Server);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  private query: PageQuery = {};

  protected readonly device = new PageRecord<AtmDeviceDetail>((options) =>
    this.server.post('/api/wendro/kl/atm-device/findDevice', this.query, options),
  );
  private loaded = Promise.resolve();
  protected readonly selectedTab = signal('baseinfo');
  protected readonly facts = computed(() => {
    const device = this.device.data() ?? {};
    return this.selectedTab() === 'baseinfo'
      ? baseFacts(device)
      : warningFacts(device.earlyWarnInfoDto);
  });

  protected readonly entries = entries;
  protected readonly icons = infoIcons;
  protected readonly tabs = tabs;

  constructor() {
    onPageOpen((query) => {
      this.query = query;
      this.selectedTab.set('baseinfo');
      this.loaded = this.device.open();
    });
  }

  /** Opens a page about the machine. It needs the machine's keys, so a quick tap waits for them. */
  protected readonly open = once(async (page: string) => {
    if (!(await whileHere(this.router, this.isAnswered()))) return;
    // When the server fails to tell the keys, those with which this page was opened do.
    const { serial, deviceModel } = this.device.data() ?? this.query;
    await this.nav.navigateForward(`/kl/device/${page}`, { queryParams: { serial, deviceModel } });
  });

  private async isAnswered(): Promise<true> {
    await this.loaded;
    // The record may have got lost, or be on its way again.
    if (!this.device.data()) await this.device.reload({ busy: true });
    return true;
  }
}
