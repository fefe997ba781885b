import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { PageHeader } from './page-header';

/** Names the screen that will stand here. */
@Component({
  selector: 'app-coming',
  imports: [IonContent, PageHeader],
  template: `
    <ion-header [pageTitle]="title" />
    <ion-content
      ><p class="empty">{{ title }}即将上线</p></ion-content
    >
  `,
})
export class ComingPage {
  protected readonly title = inject(ActivatedRoute).snapshot.data['coming'] as string;
}
