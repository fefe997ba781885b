import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageHeader } from './page-header';

@Component({
  selector: 'app-not-found',
  imports: [IonContent, PageHeader],
  template: `
    <ion-header pageTitle="页面不存在" />
    <ion-content><p class="empty">您访问的页面不存在</p></ion-content>
  `,
})
export class NotFoundPage {}
