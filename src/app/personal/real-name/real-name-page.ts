import { Component, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { onPageOpen } from '../../core/pages/page-open';
import { PageHeader } from '../../shared/pages/page-header';
import { ReadRow } from '../../shared/rows/read-row';
import type { Identity } from './user-real-info';

const labels: Record<'mobile' | keyof Identity, string> = {
  mobile: '手机号',
  username: '姓名',
  idCard: '身份证号',
};

/** Shows what is proven, as the list hands it over. */
@Component({
  selector: 'app-show-realname',
  imports: [IonContent, IonList, PageHeader, ReadRow],
  template: `
    <ion-header pageTitle="实名信息" />
    <ion-content>
      <ion-list inset class="form">
        @for (row of rows(); track row.label) {
          <app-read-row [label]="row.label" [value]="row.value" />
        }
      </ion-list>
    </ion-content>
  `,
})
export class RealNamePage {
  protected readonly rows = signal<{ label: string; value?: string }[]>([]);

  constructor() {
    onPageOpen((query) => {
      const rows = Object.entries(labels).map(([key, label]) => ({ label, value: query[key] }));
      this.rows.set(rows.filter(({ value }) => value !== undefined));
    });
  }
}
