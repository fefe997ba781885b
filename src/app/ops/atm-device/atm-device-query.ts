import { Component, inject } from '@angular/core';
import { FormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonChip } from '@ionic/angular/ion-chip';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { refreshOutline } from 'ionicons/icons';
import { live } from '../../core/forms/live';
import { MessageService } from '../../core/pages/message.service';
import { PageHeader } from '../../shared/pages/page-header';
import { TextRow } from '../../shared/rows/text-row';

/** Finds a bank's machines by their numbers. */
@Component({
  selector: 'app-atm-device-query',
  imports: [
    IonButton,
    IonButtons,
    IonChip,
    IonContent,
    IonFooter,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonToolbar,
    PageHeader,
    ReactiveFormsModule,
    TextRow,
  ],
  template: `
    <ion-header pageTitle="设备查询条件">
      <ion-buttons slot="end">
        <ion-button aria-label="重置" (click)="form.reset()">
          <ion-icon slot="icon-only" [icon]="refreshOutline" />
        </ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content>
      @let fields = form.controls;
      <form id="atm-device-query" [formGroup]="form" (ngSubmit)="query()">
        <ion-list inset class="form">
          <app-text-row label="制造号" hint="可输入制造号" [control]="fields.serial" [max]="50" />
          <app-text-row
            label="终端号"
            hint="可输入终端号"
            [control]="fields.deviceCode"
            [max]="50"
          />
          <ion-item lines="none"><ion-label>照明灯管情况</ion-label></ion-item>
          <div class="chips">
            @for (lamp of lamps; track lamp.value) {
              @let on = live(fields.lightingLamp).value === lamp.value;
              <ion-chip
                role="button"
                [class.on]="on"
                [attr.aria-pressed]="on"
                (click)="fields.lightingLamp.setValue(lamp.value)"
              >
                {{ lamp.name }}
              </ion-chip>
            }
          </div>
        </ion-list>
      </form>
    </ion-content>
    <ion-footer>
      <ion-toolbar>
        <div class="actions">
          <ion-button type="submit" form="atm-device-query">查询</ion-button>
        </div>
      </ion-toolbar>
    </ion-footer>
  `,
  styles: `
    .chips {
      grid-template-columns: repeat(2, 1fr);
      border: 0;
    }
  `,
})
export class AtmDeviceQuery {
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);

  protected readonly form = inject(FormBuilder).nonNullable.group({
    serial: '',
    deviceCode: '',
    lightingLamp: '',
  });

  protected readonly lamps = [
    { value: 'Y', name: '可安装' },
    { value: 'N', name: '不可安装' },
  ];
  protected readonly live = live;
  protected readonly refreshOutline = refreshOutline;

  protected query(): void {
    const queryParams = this.form.getRawValue();
    if (!queryParams.serial && !queryParams.deviceCode) {
      return void this.messages.presentToast('【制造号】和【终端号】至少输入一项才能查询。');
    }
    void this.nav.navigateForward('/kl/device/device-list', { queryParams });
  }
}
