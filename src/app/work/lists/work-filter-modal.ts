import {
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  type OnInit,
  type WritableSignal,
} from '@angular/core';
import { live } from '../../core/forms/live';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { asPage, overlayClose, Overlays } from '../../core/pages/overlays';
import { Server, type CallOptions } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { ChipsRow, type Chip } from '../../shared/filter/chips-row';
import { DateRange } from '../../shared/filter/date-range';
import { FilterFrame } from '../../shared/filter/filter-frame';
import { FilterRow } from '../../shared/filter/filter-row';
import { TextRow } from '../../shared/rows/text-row';
import type { DeviceClass } from '../pickers/picker-records';
import { WorkSelectorService } from '../pickers/work-selector.service';
import { DemanderPopover } from './demander-popover';
import { FilterBranchPicker } from './filter-branch-picker';
import { FilterEngineerPicker } from './filter-engineer-picker';
import { FilterProvincePicker } from './filter-province-picker';
import { newWorkFilter, type Demander, type WorkFilter } from './work-filter';

const serviceModeList = [
  { code: 1, name: '现场服务' },
  { code: 2, name: '远程处理' },
];

/** Narrows a list of work orders. */
@Component({
  selector: 'app-wendro-work-filter',
  imports: [ChipsRow, DateRange, FilterFrame, FilterRow, TextRow],
  template: `
    @let fields = record().controls;
    <app-filter-frame (left)="close()" (emptied)="reset()" (confirmed)="close(record())">
      <app-text-row label="委托单号" hint="请输入委托单号" [control]="fields.checkWorkCode" />
      <app-text-row label="工单号" hint="请输入工单号" [control]="fields.workCode" />
      <app-filter-row
        label="委托商"
        [value]="demander()?.demanderCorpName"
        (click)="selectDemander($event)"
      />
      <app-filter-row
        label="设备类型"
        [value]="deviceClassName()"
        (click)="openDeviceClassSelector()"
      />
      <app-chips-row
        label="工单类型"
        [choices]="workTypeList()"
        [chosen]="filter().workTypes ?? []"
        (chosenChange)="fields.workTypes.setValue($event)"
      />
      @if (hasWorkStatus()) {
        <app-chips-row
          label="工单状态"
          [choices]="workStatusList()"
          [chosen]="filter().workStatuses ?? []"
          (chosenChange)="fields.workStatuses.setValue($event)"
        />
      }
      <app-chips-row
        label="服务模式"
        [choices]="serviceModeList"
        [chosen]="filter().serviceModes ?? []"
        (chosenChange)="fields.serviceModes.setValue($event)"
      />
      <app-filter-row
        label="服务网点"
        [value]="filter().serviceBranch?.branchName"
        (click)="selectServiceBranch()"
      />
      <app-filter-row
        label="工程师"
        [value]="filter().engineer?.userName"
        (click)="selectEngineer()"
      />
      <app-filter-row label="省份" [value]="filter().province?.label" (click)="selectProvince()" />
      <app-chips-row
        label="来源"
        [choices]="sourceList()"
        [chosen]="filter().sources ?? []"
        (chosenChange)="fields.sources.setValue($event)"
      />
      <app-date-range
        label="建单日期"
        [start]="filter().startDate"
        [end]="filter().endDate"
        (startChange)="fields.startDate.setValue($event ?? null)"
        (endChange)="fields.endDate.setValue($event ?? null)"
      />
    </app-filter-frame>
  `,
})
export class WorkFilterModal implements OnInit {
  private readonly server = inject(Server);
  private readonly overlays = inject(Overlays);
  private readonly selectors = inject(WorkSelectorService);
  private readonly messages = inject(MessageService);
  private readonly currentCorp = inject(UserService).currentCorp;

  /** The list's own record: what is changed here shows again even after the filter was left. */
  readonly workFilter = input.required<WorkFilter>();
  readonly hasWorkStatus = input(false);
  /** The list's own states, joined by commas: of these alone the filter can choose. */
  readonly workStatuses = input<string>();
  /** Gives the record with which the list is to be loaded. */
  readonly close = overlayClose<WorkFilter>();

  protected readonly record = linkedSignal(() => this.workFilter());
  protected readonly filter = computed(() => live(this.record()).getRawValue());

  protected readonly demanderCorpList = signal<readonly Demander[]>([]);
  protected readonly workTypeList = signal<readonly Chip[]>([]);
  /** Whose types were asked for last. */
  private typesOf?: Demander | null;
  private readonly allStatuses = signal<readonly Chip[]>([]);
  protected readonly workStatusList = computed(() => {
    const own = this.workStatuses()?.split(',');
    return this.allStatuses().filter(({ code }) => !own || own.includes(`${code}`));
  });
  protected readonly sourceList = signal<readonly Chip[]>([]);
  protected readonly serviceModeList = serviceModeList;

  protected readonly demander = computed(() => {
    const { demander } = this.filter();
    return demander?.demanderCorp ? demander : undefined;
  });
  protected readonly deviceClassName = computed(() => {
    const { deviceClass } = this.filter();
    return deviceClass ? `${deviceClass.largeClassName} ${deviceClass.smallClassName}` : '';
  });
  /** What the device-class picker opens on; a reset leaves it. */
  private deviceClass?: DeviceClass;

  ngOnInit(): void {
    void this.loadDemanders();
    void this.loadWorkTypes();
    void this.load('/api/wendro/work-source/list', this.sourceList, { needed: true });
    void this.load('/api/wendro/work-status/list', this.allStatuses, { needed: true });
  }

  /** Works on a record of its own from now on, so that the list's stays as it is until "查询". */
  protected reset(): void {
    this.record.set(newWorkFilter());
  }

  private async loadDemanders(options?: CallOptions): Promise<void> {
    const { corpId = '', corpName = '', serviceProvider, deviceUser } = this.currentCorp();
    // Unknown until the corporation's roles have come.
    const fixed = serviceProvider !== undefined && ![serviceProvider, deviceUser].includes('Y');
    if (fixed) {
      const demander = { demanderCorp: corpId, demanderCorpName: corpName };
      this.record().patchValue({ demander });
      this.demanderCorpList.set([demander]);
    } else {
      await this.load('/api/wendro/demander/list', this.demanderCorpList, options);
    }
  }

  /** The chosen types stay as far as they are still offered, in the order of the offer. */
  private async loadWorkTypes(): Promise<void> {
    const { demander } = this.filter();
    this.typesOf = demander;
    const reply = await this.server.post<{ id: string | number; name: string }[] | null>(
      '/api/wendro/work-type/list',
      { demanderCorp: demander?.demanderCorp },
      { tell: true, needed: true },
    );
    if (!reply || demander !== this.typesOf) return;
    const offered = (reply.data ?? []).map(({ id, name }) => ({ code: id, name }));
    this.workTypeList.set(offered);
    const chosen = this.filter().workTypes?.map(({ code }) => code);
    this.record().patchValue({ workTypes: offered.filter(({ code }) => chosen?.includes(code)) });
  }

  private async load<Row>(
    path: string,
    rows: WritableSignal<readonly Row[]>,
    options?: CallOptions,
  ): Promise<void> {
    const reply = await this.server.get<Row[] | null>(path, options);
    if (reply) rows.set(reply.data ?? []);
  }

  protected readonly selectDemander = once(async (event: Event) => {
    // On a weak network they may still be on their way, or lost.
    if (!this.demanderCorpList().length) await this.loadDemanders({ busy: true });
    const demander = await this.overlays.openPopover(
      DemanderPopover,
      { demanderCorpList: this.demanderCorpList() },
      { event, translucent: true, cssClass: 'popover-full-width' },
    );
    if (!demander) return;
    this.record().patchValue({ demander });
    void this.loadWorkTypes();
  });

  protected readonly openDeviceClassSelector = once(async () => {
    const demander = this.demander();
    if (!demander) return this.messages.presentToast('请先选择委托商');
    const corpId = `${demander.demanderCorp}`;
    const deviceClass = await this.selectors.createDeviceClassSelector(this.deviceClass, {
      corpId,
    });
    if (!deviceClass) return;
    this.deviceClass = deviceClass;
    this.record().patchValue({ deviceClass });
  });

  protected readonly selectServiceBranch = once(async () => {
    const serviceBranch = await this.overlays.openModal(FilterBranchPicker, {}, asPage);
    if (serviceBranch) this.record().patchValue({ serviceBranch });
  });

  protected readonly selectEngineer = once(async () => {
    const serviceBranch = this.filter().serviceBranch?.branchId;
    const engineer = await this.overlays.openModal(FilterEngineerPicker, { serviceBranch }, asPage);
    if (engineer) this.record().patchValue({ engineer });
  });

  protected readonly selectProvince = once(async () => {
    const province = await this.overlays.openModal(FilterProvincePicker, {}, asPage);
    if (province) this.record().patchValue({ province });
  });
}
