import {
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  type OnInit,
} from '@angular/core';
import { live } from '../core/forms/live';
import { once } from '../core/pages/once';
import { overlayClose, Overlays } from '../core/pages/overlays';
import { Server, type CallOptions } from '../core/server/server';
import { DateRange } from '../shared/filter/date-range';
import { FilterFrame } from '../shared/filter/filter-frame';
import { FilterRow } from '../shared/filter/filter-row';
import { SelectRow } from '../shared/rows/select-row';
import { TextRow } from '../shared/rows/text-row';
import { DemanderPopover } from '../work/lists/demander-popover';
import type { Demander } from '../work/lists/work-filter';
import { selectOptions, type StatusOption } from './ware-apply';
import { newWareApplyFilter, type WareApplyFilter } from './ware-apply-filter';

const options = (list: readonly StatusOption[]) =>
  list.map(({ id, name }) => ({ value: id, label: name }));

/** Narrows the list of spare-part requests. */
@Component({
  selector: 'app-ware-apply-list-filter',
  imports: [DateRange, FilterFrame, FilterRow, SelectRow, TextRow],
  template: `
    @let fields = this.fields();
    <app-filter-frame (left)="close()" (emptied)="reset()" (confirmed)="close(record())">
      <app-text-row label="申请单号" hint="请输入申请单号" [control]="fields.formCode" />
      <app-text-row label="委托单号" hint="请输入委托单号" [control]="fields.checkWorkCode" />
      <app-text-row label="工单号" hint="请输入工单号" [control]="fields.workCode" />
      @let demander = live(fields.demander).value;
      <app-filter-row
        label="委托商"
        [value]="demander?.demanderCorp ? demander?.demanderCorpName : ''"
        (click)="selectDemander($event)"
      />
      <app-text-row label="客户名称" hint="请输入客户名称" [control]="fields.customCorpName" />
      @for (row of states; track row.label) {
        <app-select-row
          [control]="fields[row.field]"
          [hint]="'请选择' + row.label"
          [label]="row.label"
          [options]="row.options"
        />
      }
      <app-date-range
        label="申请日期"
        [start]="live(fields.requestTimeStart).value"
        [end]="live(fields.requestTimeEnd).value"
        (startChange)="fields.requestTimeStart.setValue($event ?? null)"
        (endChange)="fields.requestTimeEnd.setValue($event ?? null)"
      />
    </app-filter-frame>
  `,
})
export class WareApplyFilterModal implements OnInit {
  private readonly server = inject(Server);
  private readonly overlays = inject(Overlays);

  /** The list's own record: what is changed here shows again even after the filter was left. */
  readonly wareApplyFilter = input.required<WareApplyFilter>();
  /** Gives the record with which the list is to be loaded. */
  readonly close = overlayClose<WareApplyFilter>();

  protected readonly record = linkedSignal(() => this.wareApplyFilter());
  protected readonly live = live;
  protected readonly fields = computed(() => this.record().controls);
  private readonly demanderCorpList = signal<readonly Demander[]>([]);

  protected readonly states = [
    {
      field: 'requestStatus',
      label: '申请状态',
      options: options(selectOptions.requestStatusList),
    },
    {
      field: 'consignStatus',
      label: '发货状态',
      options: options(selectOptions.consignStatusList),
    },
    { field: 'signStatus', label: '收货状态', options: options(selectOptions.signStatusList) },
  ] as const;

  ngOnInit(): void {
    void this.loadDemanderList();
  }

  /** Works on a record of its own from now on, so that the list's stays as it is until "查询". */
  protected reset(): void {
    this.record.set(newWareApplyFilter());
  }

  private async loadDemanderList(options?: CallOptions): Promise<void> {
    const url = '/api/wms/define-demander-corp/list';
    const reply = await this.server.post<Demander[] | null>(url, {}, options);
    if (reply) this.demanderCorpList.set(reply.data ?? []);
  }

  protected readonly selectDemander = once(async (event: Event) => {
    // On a weak network they may still be on their way, or lost.
    if (!this.demanderCorpList().length) await this.loadDemanderList({ busy: true });
    const demander = await this.overlays.openPopover(
      DemanderPopover,
      { demanderCorpList: this.demanderCorpList() },
      { event, translucent: true, cssClass: 'popover-full-width' },
    );
    if (demander) this.fields().demander.setValue(demander);
  });
}
