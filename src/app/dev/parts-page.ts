import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Overlays } from '../core/pages/overlays';
import { PageHeader } from '../shared/pages/page-header';
import { PartReplace } from '../work/parts-fees/part-replace';
import { PostList } from '../work/parts-fees/post-list';
import { WareReplaceList } from '../work/parts-fees/ware-replace-list';
import { WorkFee } from '../work/parts-fees/work-fee';
import { Trials } from './trials';

/** An order that 李伟 has in service for the bank. */
const workId = '89945';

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
      name: '物料更换',
      open: () => this.overlays.openModal(PartReplace, { workId }),
    },
    {
      name: '物料更换（库房管理）',
      open: () =>
        this.overlays.openModal(PartReplace, {
          workId,
          ifWmsDemander: true,
          demanderCorp: '1',
          serviceBranch: '31',
          serviceBranchName: '杭州城东服务站',
        }),
    },
    {
      name: '更换记录',
      open: () => this.overlays.openModal(WareReplaceList, { workId, canDelete: true }),
    },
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
