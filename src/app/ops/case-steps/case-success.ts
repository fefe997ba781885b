import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { onPageOpen, type PageQuery } from '../../core/pages/page-open';
import { PageHeader } from '../../shared/pages/page-header';
import { drawings, Result, type ResultInfo } from '../../shared/pages/result';

const { machine, order, sheet, tick } = drawings;

const results: Record<string, ResultInfo | undefined> = {
  add: { ...sheet, title: 'CASE建立成功', note: 'CASE建立成功～' },
  mod: { ...order, title: 'CASE修改成功', note: 'CASE修改成功～' },
  sign: { ...tick, title: '签到成功', note: '签到成功～' },
  delay: { ...tick, title: '延期成功', note: '延期成功～' },
  finish: { ...machine, title: '关闭完成', note: '恭喜您，完成CASE～' },
};
const anyStep: ResultInfo = { ...tick, title: '操作成功', note: '操作成功～' };

/** Ends a step of a CASE. */
@Component({
  selector: 'app-case-success',
  imports: [IonButton, IonContent, IonFooter, IonToolbar, PageHeader, Result],
  template: `
    <ion-header [pageTitle]="successInfo().title" />
    <ion-content><app-result [info]="successInfo()" /></ion-content>
    <ion-footer>
      <ion-toolbar>
        <div class="actions"><ion-button (click)="viewWork()">查看CASE</ion-button></div>
      </ion-toolbar>
    </ion-footer>
  `,
})
export class CaseSuccess {
  private readonly nav = inject(NavController);
  private readonly opened = signal<PageQuery>({});
  protected readonly successInfo = computed(() => results[`${this.opened()['type']}`] ?? anyStep);

  constructor() {
    onPageOpen((query) => this.opened.set(query));
  }

  protected viewWork(): void {
    const { workCode } = this.opened();
    void this.nav.navigateForward('/kl/work/case-detail', {
      queryParams: { workCode },
      replaceUrl: true,
    });
  }
}
