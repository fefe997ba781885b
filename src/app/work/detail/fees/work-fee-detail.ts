import { Component, computed, inject } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { WorkFeeName, WorkSysType } from '../../../core/orders/work-order';
import { onPageOpen } from '../../../core/pages/page-open';
import { PageRecord } from '../../../core/records/page-record';
import { Facts } from '../../../shared/cards/facts';
import { PageHeader } from '../../../shared/pages/page-header';
import { RecordLoading } from '../../../shared/pages/record-loading';
import { implementFeesOf } from '../../work-info';
import { WorkSteps } from '../../work-steps';

/** The fees of an order, for reading. */
@Component({
  selector: 'app-wendro-work-fee-detail',
  imports: [Facts, IonCard, IonContent, PageHeader, RecordLoading],
  template: `
    <ion-header pageTitle="工单费用" />
    <ion-content>
      <app-record-loading [record]="work" />
      @for (rows of groups(); track $index) {
        <ion-card>
          <app-facts [rows]="rows" />
        </ion-card>
      }
    </ion-content>
  `,
})
export class WorkFeeDetail {
  private readonly steps = inject(WorkSteps);
  private workId = '';
  protected readonly work = new PageRecord((options) => this.steps.load(this.workId, options));

  protected readonly groups = computed(() => {
    const work = this.work.data();
    if (!work) return [];
    const { workSysType, workFeeDto } = work;
    return [
      ...implementFeesOf(work).map(({ implementName, amount, note }) => [
        { label: implementName, value: amount },
        { label: `${implementName}备注`, value: note },
      ]),
      [
        { label: WorkFeeName.otherFee, value: workFeeDto?.otherFee },
        { label: '其他费用说明', value: workFeeDto?.otherFeeNote },
      ],
      workSysType === WorkSysType.MAINTAIN
        ? [{ label: WorkFeeName.wareUseFee, value: workFeeDto?.wareUseFee }]
        : [],
    ].filter((rows) => rows.length);
  });

  constructor() {
    onPageOpen(({ workId = '' }) => {
      this.workId = workId;
      void this.work.open();
    });
  }
}
