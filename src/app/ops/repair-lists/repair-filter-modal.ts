import {
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  type OnInit,
} from '@angular/core';
import { live } from '../../core/forms/live';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { overlayClose } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import { ChipsRow, type Chip } from '../../shared/filter/chips-row';
import { codesOf } from '../../shared/filter/criteria';
import { DateRange } from '../../shared/filter/date-range';
import { FilterFrame } from '../../shared/filter/filter-frame';
import { FilterRow } from '../../shared/filter/filter-row';
import { SelectRow } from '../../shared/rows/select-row';
import { TextRow } from '../../shared/rows/text-row';
import { KlSelectorService } from '../frame/kl-selector.service';
import { optionsOf, type TextMap } from '../frame/options';
import { ServiceChannel } from '../frame/service-channel';
import { newRepairFilter, type RepairFilter } from './repair-filter';

/** What can be chosen, and the days that the server proposes. */
interface FilterDictionary {
  mapDispatchWorkStatus?: TextMap | null;
  mapAppType?: TextMap | null;
  reportTimeFrom?: string | null;
  reportTimeTo?: string | null;
}

/** Narrows a list of repair requests. */
@Component({
  selector: 'app-repair-list-filter',
  imports: [ChipsRow, DateRange, FilterFrame, FilterRow, SelectRow, TextRow],
  template: `
    @let fields = record().controls;
    <app-filter-frame (left)="close()" (emptied)="reset()" (confirmed)="submit()">
      <app-date-range
        label="报修日期"
        [start]="values().reportTimeFrom"
        [end]="values().reportTimeTo"
        (startChange)="fields.reportTimeFrom.setValue($event ?? null)"
        (endChange)="fields.reportTimeTo.setValue($event ?? null)"
      />
      @if (hasWorkStatus()) {
        <app-chips-row
          label="处理状态"
          [choices]="workStatusList()"
          [chosen]="selectedWorkStatus()"
          [open]="!!openedWith"
          (chosenChange)="fields.workStatuses.setValue(codesOf($event))"
        />
      }
      <app-select-row
        label="已分派工单受理情况"
        hint="全部"
        [control]="fields.dispatchWorkStatus"
        [options]="dispatchWorkStatuses()"
      />
      <app-filter-row
        label="报修客户"
        [value]="values().bankName ?? ''"
        (click)="openCorpSelector()"
      />
      <app-text-row label="终端号" [control]="fields.terminalNO" [max]="50" />
      <app-text-row label="机器制造号" [control]="fields.deviceCode" [max]="50" />
      <app-select-row
        label="工单类型"
        dialog
        hint="全部"
        [control]="fields.appType"
        [options]="appTypes()"
      />
      <app-text-row label="银行工单号" [control]="fields.appNo" [max]="50" />
      <app-text-row label="报修单号" [control]="fields.repairId" [max]="50" />
    </app-filter-frame>
  `,
})
export class RepairFilterModal implements OnInit {
  private readonly server = inject(Server);
  private readonly selectors = inject(KlSelectorService);
  private readonly messages = inject(MessageService);

  /** The list's own record: what is changed here shows again even after the filter was left. */
  readonly repairFilter = input.required<RepairFilter>();
  readonly hasWorkStatus = input(false);
  /** Gives the record with which the list is to be loaded. */
  readonly close = overlayClose<RepairFilter>();

  protected readonly record = linkedSignal(() => this.repairFilter());
  protected readonly values = computed(() => live(this.record()).getRawValue());
  protected readonly codesOf = codesOf;
  /** The states of the list itself, to which a reset returns. */
  protected openedWith: string | null = null;

  protected readonly workStatusList = signal<readonly Chip[]>([]);
  protected readonly selectedWorkStatus = computed(() =>
    (this.values().workStatuses ?? '')
      .split(',')
      .flatMap((code) => this.workStatusList().filter((one) => `${one.code}` === code)),
  );
  private readonly dictionary = signal<FilterDictionary>({});
  protected readonly dispatchWorkStatuses = computed(() =>
    optionsOf(this.dictionary().mapDispatchWorkStatus),
  );
  protected readonly appTypes = computed(() => optionsOf(this.dictionary().mapAppType));

  ngOnInit(): void {
    this.openedWith = this.repairFilter().value.workStatuses ?? null;
    void this.loadDictionary();
    void this.loadStatuses();
  }

  private async loadDictionary(): Promise<void> {
    const url = '/api/wendro/kl/repair/queryRepair';
    const options = { needed: true, tell: true };
    const reply = await this.server.post<FilterDictionary | null>(url, {}, options);
    this.dictionary.set(reply?.data ?? {});
    this.proposeDays();
  }

  private async loadStatuses(): Promise<void> {
    const url = '/api/wendro/work-status/list';
    const reply = await this.server.get<Chip[] | null>(url, { needed: true });
    this.workStatusList.set(reply?.data ?? []);
  }

  private proposeDays(): void {
    const { reportTimeFrom, reportTimeTo } = this.record().controls;
    const proposed = this.dictionary();
    if (!reportTimeFrom.value) reportTimeFrom.setValue(proposed.reportTimeFrom ?? null);
    if (!reportTimeTo.value) reportTimeTo.setValue(proposed.reportTimeTo ?? null);
  }

  /** Works on a record of its own from now on, so that the list's stays as it is until "查询". */
  protected reset(): void {
    const record = newRepairFilter();
    record.patchValue({ workStatuses: this.openedWith });
    this.record.set(record);
    this.proposeDays();
  }

  protected readonly openCorpSelector = once(async () => {
    const record = this.record();
    const { bankCode, bankName } = record.value;
    const chosen = await this.selectors.createCustomRepairSelector({
      bankCode: bankCode ?? '',
      bankName: bankName ?? '',
      serviceId: ServiceChannel.ONLINE_REPAIR,
    });
    if (chosen) record.patchValue({ bankCode: chosen.bankCode, bankName: chosen.bankName });
  });

  protected submit(): void {
    const { reportTimeFrom, reportTimeTo } = this.record().value;
    // The server's own days may come with a time.
    if (reportTimeFrom && reportTimeTo && reportTimeTo.slice(0, 10) < reportTimeFrom.slice(0, 10)) {
      return void this.messages.presentToast('报修终止日期不能早于报修起始日期');
    }
    this.close(this.record());
  }
}
