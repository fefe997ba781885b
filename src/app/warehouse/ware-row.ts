import { Component, computed, input, output } from '@angular/core';
import { NumberInput } from '../shared/controls/number-input';
import type { WorkWareItemLink } from './ware-apply';

/** A ware with its quantity; the stepper stands where the thumb is. */
@Component({
  selector: 'app-ware-row',
  imports: [NumberInput],
  template: `
    <h3>{{ heading() }}</h3>
    <div>
      @if (ware().code) {
        <span class="code"
          >物料编号:<span>{{ ware().code }}</span></span
        >
      }
      @if (place()) {
        <span>收货库房</span>
        <span
          >库存数量:<b [class.none]="!ware().depotBalance">{{ ware().depotBalance || 0 }}</b></span
        >
      }
    </div>
    <vek-number-input [number]="ware().qty" (complete)="changed.emit($event)" />
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      gap: 2px var(--space-2);
      align-items: center;
      margin-inline-start: var(--space-4);
      padding: 10px var(--space-4) 6px 0;
      line-height: 1.45;
    }

    :host(:not(:last-of-type)) {
      border-bottom: 1px solid var(--ion-border-color);
    }

    h3 {
      grid-column: 1 / -1;
      margin: 0;
      font-size: var(--text-md);
      font-weight: 600;
    }

    div {
      color: var(--text-muted);
      font-size: var(--text-sm);
    }

    span {
      display: inline-block;
      word-break: keep-all;
      overflow-wrap: anywhere;
    }

    .code {
      display: block;
    }

    b {
      color: var(--ion-text-color);
      font-weight: 600;
    }

    .none {
      color: var(--state-engineer);
    }
  `,
})
export class WareRow {
  readonly ware = input.required<WorkWareItemLink>();
  /** The row's number, where all wares are listed; with it the row also tells the stock. */
  readonly place = input<number>();
  readonly changed = output<number>();

  protected readonly heading = computed(() => {
    const { wareName } = this.ware();
    return this.place() ? `[${this.place()}]\u00a0${wareName}` : wareName;
  });
}
