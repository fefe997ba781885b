import { JsonPipe } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { MessageApp } from '../core/inbox/push-message';
import { Overlays } from '../core/pages/overlays';
import { Utils } from '../core/texts/utils';
import { uuid } from '../core/texts/uuid';
import { playedPhone } from '../platform/native.service';
import { registered } from '../platform/push/browser-push';
import { BaiduMap } from '../shared/map/baidu-map';
import { PageHeader } from '../shared/pages/page-header';
import { SelectRow } from '../shared/rows/select-row';
import { TextRow } from '../shared/rows/text-row';
import { ScanButton } from '../shared/scanner/scan-button';

const phones = [
  { value: '', label: '浏览器' },
  { value: 'android', label: 'Android 手机' },
  { value: 'ios', label: 'iPhone' },
];

declare const mockMessage: (extras: object) => void;

/** The browser as a phone: pushes by hand, what the push service knows, map and scanner. */
@Component({
  selector: 'app-phone',
  imports: [
    IonButton,
    IonContent,
    IonList,
    JsonPipe,
    PageHeader,
    ReactiveFormsModule,
    ScanButton,
    SelectRow,
    TextRow,
  ],
  template: `
    <ion-header pageTitle="手机功能" />
    <ion-content>
      <ion-list inset class="form">
        <app-select-row label="当作" [control]="phone" [options]="phones" />
      </ion-list>
      <ion-list inset class="form">
        <app-select-row label="应用" [control]="message.controls.appid" [options]="apps" />
        <app-text-row label="标题" [control]="message.controls.title" />
        <app-text-row label="内容" [control]="message.controls.content" />
        <app-text-row label="链接" [control]="message.controls.appurl" />
      </ion-list>
      <div class="actions stack">
        <ion-button expand="block" (click)="push()">推送消息</ion-button>
        <ion-button expand="block" fill="outline" (click)="showMap()">查看地图</ion-button>
        <ion-button expand="block" fill="outline" kl-qr-scanner (onScanned)="scanned.set($event)">
          扫码
        </ion-button>
      </div>
      <pre class="ion-padding">{{ state() | json }}</pre>
    </ion-content>
  `,
})
export class PhonePage {
  private readonly overlays = inject(Overlays);

  protected readonly phones = phones;
  protected readonly apps = Object.entries(MessageApp).map(([value, label]) => ({ value, label }));
  protected readonly phone = new FormControl(localStorage.getItem(playedPhone) ?? '');
  protected readonly message = new FormGroup({
    appid: new FormControl('10001'),
    title: new FormControl('工单已派给您'),
    content: new FormControl('请尽快<b>接单</b>。'),
    appurl: new FormControl('/home/main'),
  });
  protected readonly scanned = signal('');
  protected readonly state = computed(() => ({ ...registered(), scanned: this.scanned() }));

  constructor() {
    this.phone.valueChanges.pipe(takeUntilDestroyed()).subscribe((phone) => {
      localStorage.setItem(playedPhone, phone ?? '');
      location.reload();
    });
  }

  protected push(): void {
    mockMessage({ ...this.message.value, msgid: uuid(), sendtime: Utils.fmtYMDHMS(new Date()) });
  }

  protected showMap(): void {
    void this.overlays.openModal(BaiduMap);
  }
}
