import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { PageHeader } from '../../shared/pages/page-header';

@Component({
  selector: 'app-add-labels',
  imports: [IonContent, IonInput, IonItem, IonLabel, IonList, IonListHeader, PageHeader],
  template: `
    <ion-header pageTitle="分类标签" />
    <ion-content>
      <ion-list inset class="form">
        <ion-item><ion-input label="标签名字" placeholder="输入手机号/昵称" /></ion-item>
      </ion-list>
      <ion-list inset class="form">
        <ion-list-header><ion-label>标签成员</ion-label></ion-list-header>
      </ion-list>
    </ion-content>
  `,
})
export class AddLabel {}
