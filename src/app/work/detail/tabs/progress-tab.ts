import { Component, computed, inject, input } from '@angular/core';
import { once } from '../../../core/pages/once';
import { Overlays } from '../../../core/pages/overlays';
import { Timeline, type TimelineEntry } from '../../../shared/cards/timeline';
import type { Arrival, WorkDetail } from '../../work-record';
import { momentText } from '../../work-texts';

/** `operateType` of an arrival on site. */
const signIn = 150;

/** Everything that was done with an order. */
@Component({
  selector: 'app-progress-tab',
  imports: [Timeline],
  template: '<app-timeline [entries]="entries()" />',
})
export class ProgressTab {
  private readonly overlays = inject(Overlays);
  readonly work = input.required<WorkDetail>();

  protected readonly entries = computed(() => {
    const { workOperateList, workSignList } = this.work();
    return (workOperateList ?? []).map((operation): TimelineEntry => {
      const { operateType, operateTypeName, summary, operateTime, referId } = operation;
      const sign =
        operateType === signIn && workSignList?.find(({ signId }) => `${signId}` === `${referId}`);
      return {
        heading: operateTypeName,
        text: summary,
        foot: momentText(operateTime),
        showMap:
          sign && Number(sign.lon) && Number(sign.lat) ? () => this.showMap(sign) : undefined,
      };
    });
  });

  private readonly showMap = once(async ({ lon, lat }: Arrival) => {
    const { BaiduMap } = await import('../../../shared/map/baidu-map');
    await this.overlays.openModal(BaiduMap, { lon, lat });
  });
}
