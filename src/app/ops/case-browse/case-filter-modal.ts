import { Component, computed, inject, input, signal, type OnInit } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { chevronDown, chevronUp } from 'ionicons/icons';
import { live } from '../../core/forms/live';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { overlayClose } from '../../core/pages/overlays';
import { PageRecord } from '../../core/records/page-record';
import { Server } from '../../core/server/server';
import { FilterFrame } from '../../shared/filter/filter-frame';
import { FilterRow } from '../../shared/filter/filter-row';
import { DateTimeRow } from '../../shared/rows/date-time-row';
import { yesOrNo, type Option } from '../../shared/rows/option';
import { SelectRow } from '../../shared/rows/select-row';
import { TextRow } from '../../shared/rows/text-row';
import { CaseLookups, hasSubTypes } from '../frame/case-lookups';
import { CaseStatus } from '../frame/case-record';
import { KlSelectorService } from '../frame/kl-selector.service';
import { optionsOf, type TextMap } from '../frame/options';
import type { DeviceModel } from '../frame/picker-records';
import { filterFailure, newCaseFilter, type CaseFilter } from './case-filter';

/** What can be asked for at a station. */
interface CaseQueryBase {
  areaList?: { code: string; name: string }[] | null;
  /** Right codes: "E1b" allows to ask for the monitoring. */
  rightA?: string | null;
}

const all = { value: null, label: '全部' };

/** A choice that can be taken back. */
function optional(options: readonly Option<string>[]): Option<string | null>[] {
  return options.length ? [all, ...options] : [];
}

const answers = optional(yesOrNo);
const statuses = optional(
  [CaseStatus.OPEN, CaseStatus.CANCELED, CaseStatus.CLOSED].map((text) => ({
    value: text,
    label: text,
  })),
);

/** Narrows a list of CASEs. */
@Component({
  selector: 'app-kl-case-list-filter',
  imports: [DateTimeRow, FilterFrame, FilterRow, IonIcon, IonItem, IonLabel, SelectRow, TextRow],
  template: `
    <app-filter-frame (left)="close()" (emptied)="reset()" (confirmed)="submit()">
      <app-filter-row
        label="服务站"
        [value]="values().serviceBranchName ?? ''"
        (click)="openServiceBranchSelector()"
      />
      <app-select-row
        label="同时查询下级服务站"
        hint="全部"
        [control]="fields.isQueryLower"
        [options]="answers"
      />
      <app-select-row
        label="CASE状态"
        hint="全部"
        [control]="fields.workStatus"
        [options]="statuses"
      />
      @if (monitorVisible()) {
        <app-select-row
          label="CASE是否设置监控"
          hint="全部"
          [control]="fields.isSetMonitor"
          [options]="answers"
        />
      }
      <app-date-time-row
        label="建立起始日期"
        presentation="date"
        [control]="fields.createDateStart"
      />
      <app-date-time-row
        label="建立结束日期"
        presentation="date"
        [control]="fields.createDateEnd"
      />
      <app-select-row
        label="所在片区"
        hint="全部"
        [control]="fields.areaCode"
        [options]="areas()"
      />
      <app-text-row label="工程师" hint="请输入工程师" [control]="fields.engineerName" />
      <ion-item button [detail]="false" (click)="isOpenMoreVisible.set(!isOpenMoreVisible())">
        <ion-label color="primary">
          {{ isOpenMoreVisible() ? '收起更多查询条件' : '展开更多查询条件' }}
        </ion-label>
        <ion-icon
          slot="end"
          color="primary"
          [icon]="isOpenMoreVisible() ? chevronUp : chevronDown"
        />
      </ion-item>
      @if (isOpenMoreVisible()) {
        <app-text-row
          label="CASE编号"
          hint="请输入CASE编号"
          takes="capitals"
          [control]="fields.workCode"
        />
        <app-select-row
          label="CASE类型"
          hint="全部"
          [control]="fields.workType"
          [options]="types()"
          (picked)="workTypeChange()"
        />
        @if (workSubTypeVisible()) {
          <app-select-row
            label="CASE子类型"
            hint="全部"
            [control]="fields.workSubType"
            [options]="subTypes()"
          />
        }
        <app-filter-row
          label="客户名称"
          [value]="values().customName ?? ''"
          (click)="openCustomSelector()"
        />
        <app-select-row
          label="机器型号"
          hint="全部"
          [control]="fields.deviceModel"
          [options]="models()"
        />
        <app-text-row label="机器制造号" hint="请输入机器制造号" [control]="fields.serial" />
        <app-text-row label="报修内容" hint="请输入报修内容" [control]="fields.serviceRequest" />
      }
    </app-filter-frame>
  `,
})
export class CaseFilterModal implements OnInit {
  private readonly server = inject(Server);
  private readonly lookups = inject(CaseLookups);
  private readonly selectors = inject(KlSelectorService);
  private readonly messages = inject(MessageService);

  /** What the list is narrowed to now. */
  readonly caseFilter = input<CaseFilter>();
  readonly close = overlayClose<CaseFilter>();

  private readonly form = newCaseFilter();
  protected readonly fields = this.form.controls;
  protected readonly values = computed(() => live(this.form).getRawValue());

  private readonly base = new PageRecord<CaseQueryBase>((options) => {
    const serviceBranch = this.fields.serviceBranch.value ?? '';
    const url = '/api/wendro/kl/work-baseinfo/findCaseQueryBase';
    return this.server.postForm(url, { serviceBranch }, options);
  });
  private readonly workSubTypeMap = new PageRecord<TextMap>((options) =>
    this.lookups.listCaseSubType(this.fields.workType.value ?? '', 'postForm', options),
  );
  private readonly workTypeList = signal<readonly string[]>([]);
  private readonly deviceModelList = signal<readonly DeviceModel[]>([]);

  protected readonly areas = computed(() => {
    const base = this.base.data();
    const areas = optional((base?.areaList ?? []).map(({ code, name }) => option(code, name)));
    // An area of the station before can be taken back, even if this station has none.
    return base && !areas.length && this.values().areaCode ? [all] : areas;
  });
  protected readonly types = computed(() =>
    optional(this.workTypeList().map((type) => option(type, type))),
  );
  protected readonly subTypes = computed(() => optional(optionsOf(this.workSubTypeMap.data())));
  protected readonly models = computed(() =>
    optional(this.deviceModelList().map(({ modelId, modelName }) => option(modelId, modelName))),
  );

  /** Stays on once a station has allowed it. */
  protected readonly monitorVisible = signal(false);
  protected readonly workSubTypeVisible = signal(false);
  protected readonly isOpenMoreVisible = signal(false);

  protected readonly answers = answers;
  protected readonly statuses = statuses;
  protected readonly chevronDown = chevronDown;
  protected readonly chevronUp = chevronUp;

  ngOnInit(): void {
    const caseFilter = this.caseFilter();
    if (caseFilter) this.form.setValue(caseFilter);
    void this.loadTypes();
    void this.loadModels();
    void this.serviceBranchChange();
  }

  private async loadTypes(): Promise<void> {
    const reply = await this.lookups.listCaseType({ needed: true });
    this.workTypeList.set(reply?.data ?? []);
  }

  private async loadModels(): Promise<void> {
    const reply = await this.lookups.listDeviceModel({ needed: true });
    this.deviceModelList.set(reply?.data ?? []);
  }

  private async serviceBranchChange(): Promise<void> {
    if (!this.fields.serviceBranch.value) return;
    await this.base.reload({ needed: true });
    if (this.base.data()?.rightA?.includes('E1b')) this.monitorVisible.set(true);
  }

  protected readonly openServiceBranchSelector = once(async () => {
    const { serviceBranch, serviceBranchName } = this.form.getRawValue();
    const chosen = await this.selectors.createServiceBranchSelector({
      branchId: serviceBranch ?? '',
      branchName: serviceBranchName ?? '',
    });
    if (!chosen) return;
    const { branchId, branchName } = chosen;
    this.form.patchValue({ serviceBranch: branchId, serviceBranchName: branchName });
    void this.serviceBranchChange();
  });

  protected readonly openCustomSelector = once(async () => {
    const { serviceBranch, customId, customName } = this.form.getRawValue();
    if (!serviceBranch) return this.messages.presentToast('请先选择服务站！');
    const chosen = await this.selectors.createCustomSelector({
      bankCode: customId ?? '',
      bankName: customName ?? '',
      serviceBranch,
    });
    if (chosen) this.form.patchValue({ customId: chosen.bankCode, customName: chosen.bankName });
  });

  protected workTypeChange(): void {
    this.workSubTypeVisible.set(hasSubTypes(this.fields.workType.value));
    this.fields.workSubType.reset();
    void this.workSubTypeMap.open({ needed: true });
  }

  protected reset(): void {
    this.form.setValue(newCaseFilter().getRawValue());
  }

  protected submit(): void {
    const filter = this.form.getRawValue();
    const failure = filterFailure(filter);
    if (failure) void this.messages.presentToast(failure);
    else this.close(filter);
  }
}

function option(value: string, label: string): Option<string> {
  return { value, label };
}
