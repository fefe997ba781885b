import { booleanAttribute, Component, computed, input } from '@angular/core';
import { localDate, Utils } from '../../core/texts/utils';
import { Facts, type Fact } from '../../shared/cards/facts';
import type { WarePart } from './ware-records';

/** What the warehouse knows of a part, or of the old one that it replaces. */
@Component({
  selector: 'app-stock-facts',
  imports: [Facts],
  template: '<app-facts [rows]="rows()" />',
  styles: `
    :host {
      display: block;
      margin-top: calc(-1 * var(--space-2));
    }

    :host(:not([recycled])) {
      border-bottom: 0.55px solid var(--ion-border-color);
    }
  `,
})
export class StockFacts {
  readonly part = input.required<WarePart>();
  readonly recycled = input(false, { transform: booleanAttribute });

  protected readonly rows = computed((): Fact[] => {
    const { wareName, depotName, code, sn, quantity, statusName, incomeTime } = this.part();
    const recycled = this.recycled();
    return [
      { label: '物料名称', value: wareName },
      { label: recycled ? '回收库房' : '出库库房', value: depotName },
      { label: '物料编码', value: code },
      { label: '序列号', value: sn, show: !recycled && !!sn },
      { label: '数量', value: quantity },
      recycled
        ? { label: '物料状态', value: '待修', state: 'flag' }
        : { label: '物料状态', value: statusName, state: 70 },
      {
        label: '入库时间',
        value: incomeTime && Utils.fmtYMD(localDate(incomeTime)),
        show: !recycled,
      },
    ];
  });
}
