import { Component, inject } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { FormValidators } from '../../core/forms/form-validators';
import { once } from '../../core/pages/once';
import { onPageOpen, type PageQuery } from '../../core/pages/page-open';
import { Server } from '../../core/server/server';
import { FormCheck } from '../../shared/forms/form-check';
import { preset } from '../../shared/forms/preset';
import { PageHeader } from '../../shared/pages/page-header';
import { DateTimeRow } from '../../shared/rows/date-time-row';

const { rule } = FormValidators;

interface TrackTimes {
  posStartTime: string;
  posEndTime: string;
}

/** Asks for which hours of a day the way shall be shown. */
@Component({
  selector: 'app-pos-track-query',
  imports: [DateTimeRow, IonButton, IonContent, IonList, PageHeader],
  template: `
    <ion-header pageTitle="行走轨迹查询" />
    <ion-content>
      <ion-list inset class="form">
        <app-date-time-row label="定位开始时间" [control]="form.controls.posStartTime" />
        <app-date-time-row label="定位结束时间" [control]="form.controls.posEndTime" />
      </ion-list>
      <div class="actions"><ion-button (click)="addSubmit()">查询</ion-button></div>
    </ion-content>
  `,
})
export class TrackQueryPage {
  private readonly nav = inject(NavController);
  private readonly server = inject(Server);
  private readonly check = inject(FormCheck);
  /** Whose way it is, when it isn't the user's own. */
  private whose: PageQuery = {};

  protected readonly form = inject(NonNullableFormBuilder).group({
    posStartTime: ['', rule('定位开始时间不能为空！')],
    posEndTime: [
      '',
      [
        rule('定位结束时间不能为空！'),
        rule<string, TrackTimes>(
          '定位开始时间和定位结束时间只能选择同一天！',
          (end, { posStartTime: start }) => !!end && end.slice(0, 10) !== start?.slice(0, 10),
        ),
      ],
    ],
  });

  constructor() {
    onPageOpen((query) => (this.whose = query));
    void this.initPageData();
  }

  private async initPageData(): Promise<void> {
    const path = '/api/pos/position/initQueryPosTrackData';
    const reply = await this.server.post<Partial<TrackTimes>>(
      path,
      {},
      { needed: true, tell: true },
    );
    const { posStartTime = '', posEndTime = '' } = reply?.data ?? {};
    preset(this.form.controls.posStartTime, posStartTime);
    preset(this.form.controls.posEndTime, posEndTime);
  }

  protected readonly addSubmit = once(async () => {
    if (!(await this.check.passes(this.form))) return;
    const queryParams = { ...this.whose, ...this.form.getRawValue() };
    await this.nav.navigateForward('/my/user-info/list-pos-track', { queryParams });
  });
}
