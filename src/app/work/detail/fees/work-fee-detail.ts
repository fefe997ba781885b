import { Component, computed, inject, signal } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { onPageOpen } from '../../../core/page-open';
import { path, Server } from '../../../core/server';
import { WorkFeeName, WorkSysType } from '../../../core/work-order';
import { Facts } from '../../../shared/facts';
import { PageHeader } from '../../../shared/page-header';
import type { WorkDetail } from '../../work-record';

/** `feeType` of what was done on site. */
const implementFee = 2;

/** The fees of an order, for reading. */
@Component({
  selector: 'app-wendro-work-fee-detail',
  imports: [Facts, IonCard, IonContent, PageHeader],
  template: `
    <ion-header pageTitle="工单费用" />
    <ion-content>
      @for (rows of groups(); track $index) {
        <ion-card>
          <app-facts [rows]="rows" />
        </ion-card>
      }
    </ion-content>
  `,
})
export class WorkFeeDetail {
  private readonly server = inject(Server);
  private readonly work = signal<Partial<WorkDetail>>({});

  protected readonly groups = computed(() => {
    const { workSysType, workFeeDto, workFeeDetailDtoList = [] } = this.work();
    return [
      ...workFeeDetailDtoList
        .filter(({ feeType }) => feeType === implementFee)
        .map(({ implementName, amount, note }) => [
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
    onPageOpen(async ({ workId = '' }) => {
      this.work.set({});
      const address = path`/api/wendro/work-request/detail/${workId}`;
      const reply = await this.server.get<WorkDetail>(address, { busy: true });
      this.work.set(reply?.data ?? {});
    });
  }
}
