import { Component, signal } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { onPageOpen } from '../../core/pages/page-open';
import { Facts, type Fact } from '../../shared/cards/facts';
import { PageHeader } from '../../shared/pages/page-header';
import type { Identity } from './user-real-info';

const labels: Record<'mobile' | keyof Identity, string> = {
  mobile: '手机号',
  username: '姓名',
  idCard: '身份证号',
};

/** Shows what is proven, as the list hands it over. */
@Component({
  selector: 'app-show-realname',
  imports: [Facts, IonCard, IonContent, PageHeader],
  template: `
    <ion-header pageTitle="实名信息" />
    <ion-content>
      <ion-card><app-facts [rows]="rows()" /></ion-card>
    </ion-content>
  `,
  // Leaves room for the number of an identity card.
  styles: 'app-facts { --labels: 4.2em; }',
})
export class RealNamePage {
  protected readonly rows = signal<Fact[]>([]);

  constructor() {
    onPageOpen((query) => {
      const rows = Object.entries(labels).map(([key, label]) => ({ label, value: query[key] }));
      this.rows.set(rows.filter(({ value }) => value !== undefined));
    });
  }
}
