import { Component, computed, inject } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { onPageOpen } from '../core/pages/page-open';
import { PageRecord } from '../core/records/page-record';
import { path, Server } from '../core/server/server';
import { localDate, Utils } from '../core/texts/utils';
import { Facts, type Fact } from '../shared/cards/facts';
import { PageHeader } from '../shared/pages/page-header';
import { RecordLoading } from '../shared/pages/record-loading';
import { listFiles } from '../work/work-files';
import type { WareApplyReceiveDetail } from './ware-apply';

/** How an item of a request arrived, and who signed for it. */
@Component({
  selector: 'app-ware-apply-signinfo',
  imports: [Facts, IonCard, IonContent, PageHeader, RecordLoading],
  template: `
    <ion-header pageTitle="签收情况" />
    <ion-content>
      <app-record-loading [record]="wareDetail" />
      @if (rows(); as rows) {
        <ion-card><app-facts [rows]="rows" /></ion-card>
      }
    </ion-content>
  `,
})
export class WareApplySigninfo {
  private readonly server = inject(Server);
  private id = '';

  protected readonly wareDetail = new PageRecord<WareApplyReceiveDetail>((options) =>
    this.server.get(path`/api/wms/ware-apply/receive-detail/${this.id}`, options),
  );

  protected readonly rows = computed((): Fact[] | undefined => {
    const ware = this.wareDetail.data();
    if (!ware) return undefined;
    const signTime = ware.signTime ? Utils.fmtYMDHMS(localDate(ware.signTime)) : '';
    return [
      { label: '物料名称', value: ware.wareName },
      { label: '物料编号', value: ware.code },
      { label: '序列号', value: ware.sn },
      { label: '数量', value: ware.qty },
      { label: '物料状态', value: ware.statusName, show: !!ware.statusName },
      { label: '签收状态', value: ware.signedName, show: !!ware.signedName },
      { label: '签收人', value: ware.signerName, show: !!ware.signerName },
      { label: '签收时间', value: signTime, show: !!signTime },
      { label: '特殊情况描述', value: ware.note, show: !!ware.note },
      { label: '照片', files: listFiles(ware.fileList), show: !!ware.fileIdList?.length },
    ];
  });

  constructor() {
    onPageOpen(({ id = '' }) => {
      this.id = id;
      void this.wareDetail.open();
    });
  }
}
