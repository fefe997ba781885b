import { Component, computed, inject, input } from '@angular/core';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { Access } from '../../../core/session/access';
import { WendroRight } from '../../../core/session/right-codes';
import { Facts } from '../../../shared/cards/facts';
import { Timeline } from '../../../shared/cards/timeline';
import type { WorkDetail, WorkSupport } from '../../work-record';
import { momentText, timeText } from '../../work-texts';

/** The help that was asked for, and how the office kept after the order; one right opens both. */
@Component({
  selector: 'app-support-tab',
  imports: [Facts, IonLabel, IonListHeader, Timeline],
  template: `
    @if (allowed()) {
      @for (support of supports(); track $index) {
        <app-facts [rows]="support.rows" />
        <app-timeline [entries]="support.records" />
      }
      @if (follows().length) {
        <ion-list-header><ion-label>跟进记录</ion-label></ion-list-header>
        <app-timeline [entries]="follows()" />
      }
    }
  `,
})
export class SupportTab {
  private readonly access = inject(Access);
  readonly work = input.required<WorkDetail>();

  protected readonly allowed = computed(
    () => this.access.can(WendroRight.WORK_SUPPORT) || this.access.can(WendroRight.WORK_FOLLOW),
  );
  protected readonly supports = computed(() =>
    (this.work().workSupportList ?? []).map((support) => ({
      rows: rowsOf(support),
      records: (support.recordList ?? []).map((record) => ({
        heading: record.operatorName,
        text: record.trackRecord,
        foot: momentText(record.operateTime),
      })),
    })),
  );
  protected readonly follows = computed(() =>
    (this.work().workFollowList ?? []).map((record) => ({
      heading: record.operatorName,
      text: record.followRecord,
      foot: momentText(record.operateTime),
    })),
  );
}

function rowsOf(support: WorkSupport) {
  return [
    { label: '开启时间', value: timeText(support.operateTime) },
    { label: '关闭时间', value: support.supportType === 'N' ? timeText(support.closeTime) : '' },
    { label: '严重度', value: support.severityName },
    { label: '支持人员', value: support.handlerName },
    { label: '问题说明', value: support.description },
  ];
}
