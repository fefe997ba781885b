import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { onPageOpen, type PageQuery } from '../../core/page-open';
import { PageHeader } from '../../shared/page-header';
import { Result, type ResultInfo } from '../../shared/result';

const complete = { image: 'work-complete', width: 50, height: 50 };
const results: Record<string, ResultInfo | undefined> = {
  add: {
    title: 'CASE建立成功',
    note: 'CASE建立成功～',
    image: 'add-work-success',
    width: 113,
    height: 170,
  },
  mod: {
    title: 'CASE修改成功',
    note: 'CASE修改成功～',
    image: 'work-success',
    width: 139,
    height: 130,
  },
  sign: { title: '签到成功', note: '签到成功～', ...complete },
  delay: { title: '延期成功', note: '延期成功～', ...complete },
  finish: {
    title: '关闭完成',
    note: '恭喜您，完成CASE～',
    image: 'work-finish',
    width: 75,
    height: 150,
  },
};
const anyStep: ResultInfo = { title: '操作成功', note: '操作成功～', ...complete };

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
