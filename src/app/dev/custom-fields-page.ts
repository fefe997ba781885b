import { JsonPipe } from '@angular/common';
import { Component, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { CustomFieldData } from '../shared/custom-fields/custom-field';
import { CustomFieldForm } from '../shared/custom-fields/custom-field-form';
import { PageHeader } from '../shared/pages/page-header';

@Component({
  selector: 'app-custom-fields',
  imports: [
    CustomFieldForm,
    IonButton,
    IonContent,
    IonFooter,
    IonLabel,
    IonList,
    IonSegment,
    IonSegmentButton,
    IonToolbar,
    JsonPipe,
    PageHeader,
  ],
  template: `
    <ion-header pageTitle="自定义字段" />
    <ion-content>
      <ion-segment [value]="corpId()" (ionChange)="choose($event.detail.value)">
        <ion-segment-button value="1"><ion-label>报修</ion-label></ion-segment-button>
        <ion-segment-button value="3"><ion-label>完工</ion-label></ion-segment-button>
      </ion-segment>
      <ion-list inset class="form">
        <custom-field
          [corpId]="corpId()"
          [data]="stored()"
          [formType]="corpId() === '3' ? 90 : 10"
        />
      </ion-list>
      <pre class="ion-padding">{{ told() | json }}</pre>
    </ion-content>
    <ion-footer>
      <ion-toolbar>
        <div class="actions">
          <ion-button fill="outline" (click)="stored.set(example)">填入已存数据</ion-button>
          <ion-button (click)="submit()">提交</ion-button>
        </div>
      </ion-toolbar>
    </ion-footer>
  `,
})
export class CustomFieldsPage {
  protected readonly corpId = signal('1');
  protected readonly stored = signal<CustomFieldData[]>([]);
  protected readonly told = signal<unknown>(null);
  private readonly customFields = viewChild.required(CustomFieldForm);

  protected readonly example = [
    { fieldId: '401', fieldValue: 'DH-0714' },
    { fieldId: '402', fieldValue: '暂停营业' },
    { fieldId: '403', fieldValue: '取款,转账' },
    { fieldId: '404', fieldValue: '2026-7-5' },
    { fieldId: '421', fieldValue: '临时恢复' },
    { fieldId: '422', fieldValue: '存款模块,读卡器' },
    { fieldId: '423', fieldValue: '9: 5: 0' },
    { fieldId: '426', fieldValue: '皮带下月更换' },
  ];

  protected choose(corpId: unknown): void {
    this.corpId.set(`${corpId}`);
  }

  protected submit(): void {
    this.told.set(this.customFields().missing() ?? this.customFields().customFieldDataList());
  }
}
