import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Overlays } from '../core/overlays';
import { PageHeader } from '../shared/page-header';
import { PostList } from '../work/parts-fees/post-list';
import { WorkFee } from '../work/parts-fees/work-fee';
import { Trials } from './trials';

/** The dialogs for the parts and fees of a work order. */
@Component({
  selector: 'app-dev-parts',
  imports: [IonContent, PageHeader, Trials],
  template: `
    <ion-header pageTitle="物料和费用控件" />
    <ion-content>
      <app-trials [trials]="dialogs" />
    </ion-content>
  `,
})
export class PartsPage {
  private readonly overlays = inject(Overlays);

  protected readonly dialogs = [
    {
      name: '工单费用',
      open: () =>
        this.overlays.openModal(WorkFee, {
          workFee: { otherFee: 30, wareUseFee: 260, otherFeeNote: '停车费' },
          implementFeeList: [
            { implementName: '上门服务费', amount: 180, note: '工作时间内上门' },
            { implementName: '加急费' },
          ],
          workSysType: 1,
        }),
    },
    {
      name: '邮寄单',
      open: () =>
        this.overlays.openModal(PostList, {
          postList: [{ postWay: '1', postCorpName: '', postNumber: '', postage: 12 }],
        }),
    },
  ];
}
