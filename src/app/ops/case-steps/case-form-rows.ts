import { Component, input } from '@angular/core';
import { DateTimeRow } from '../../shared/rows/date-time-row';
import { PickerRow } from '../../shared/rows/picker-row';
import { ReadRow } from '../../shared/rows/read-row';
import { SelectRow } from '../../shared/rows/select-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { hasSubTypes } from '../frame/case-lookups';
import type { CaseForm } from './case-form';

const upgrades = [
  { value: 'Y', label: '有' },
  { value: 'N', label: '无' },
];

/**
 * Rows that stand in the form of a new CASE and in that of its modification, each in its own place:
 * `<app-case-form-rows of="machines" [form]="form" />`
 */
@Component({
  selector: 'app-case-form-rows',
  imports: [DateTimeRow, PickerRow, ReadRow, SelectRow, TextAreaRow],
  template: `
    @let fields = form().fields;
    @let entered = form().entered();
    @let isNew = form().kind.isNew;
    @switch (of()) {
      @case ('type') {
        <app-select-row
          label="CASE类型"
          required
          hint="请选择CASE类型"
          [control]="fields.workType"
          [options]="form().types()"
          (changed)="form().workTypeChange()"
          (empty)="form().workTypeList.reload({ busy: true })"
        />
        @if (hasSubTypes(entered.workType)) {
          <app-select-row
            hint="请选择子类"
            [control]="fields.workSubType"
            [label]="isNew ? 'CASE子类型' : '子类'"
            [options]="form().subTypes()"
            [required]="isNew"
            (changed)="form().workSubTypeChange()"
            (empty)="form().workSubTypeMap.reload({ busy: true })"
          />
        }
      }
      @case ('site') {
        <app-picker-row
          label="客户名称"
          required
          [control]="fields.customId"
          [text]="entered.bankName ?? ''"
          (pick)="form().openCustomSelector()"
        />
        <app-picker-row
          label="设备网点"
          required
          [control]="fields.deviceBranchName"
          (pick)="form().openDeviceBranchSelector()"
        />
      }
      @case ('machines') {
        <app-picker-row
          label="机器型号"
          [control]="fields.modelId"
          [text]="entered.modelName ?? ''"
          (pick)="form().openDeviceSelector()"
        />
        <app-picker-row
          label="制造号"
          [control]="fields.serials"
          (pick)="form().openDeviceSelector()"
        />
        <app-picker-row
          label="终端号"
          [control]="fields.deviceCodes"
          [required]="!isNew"
          (pick)="form().openDeviceSelector()"
        />
      }
      @case ('times') {
        <app-date-time-row
          label="故障时间"
          required
          hint="请选择故障时间"
          [control]="fields.faultTime"
        />
        <app-date-time-row label="报修时间" hint="请选择报修时间" [control]="fields.reportTime" />
        <app-select-row
          label="交通工具"
          required
          hint="请选择交通工具"
          [control]="fields.traffic"
          [options]="form().traffics()"
          (changed)="form().trafficChange()"
          (empty)="form().trafficMap.reload({ busy: true })"
        />
        @if (entered.traffic === 'B') {
          <app-text-area-row
            label="交通说明"
            required
            hint="请输入交通说明"
            [bytes]="!isNew"
            [control]="fields.trafficNote"
            [max]="50"
          />
        }
        @if (entered.traffic !== 'H') {
          <app-date-time-row
            label="预计出发时间"
            required
            hint="请选择预计出发时间"
            [control]="fields.planGoTime"
          />
          <app-date-time-row
            label="预计到达时间"
            required
            hint="请选择预计到达时间"
            [control]="fields.planArriveTime"
          />
        }
      }
      @case ('software') {
        @if (entered.workType === '软件升级') {
          <app-read-row label="软件升级" value="有" [required]="isNew" />
        } @else {
          <app-select-row
            label="软件升级"
            [control]="fields.softUpdate"
            [options]="upgrades"
            [required]="isNew"
            (changed)="form().softUpdateChange()"
          />
        }
        @if (entered.softUpdate === 'Y') {
          @for (software of form().software(); track software.label) {
            <app-select-row
              dialog
              [control]="software.control"
              [label]="software.label"
              [options]="software.options"
            />
          }
        }
      }
    }
  `,
})
export class CaseFormRows {
  readonly of = input.required<'type' | 'site' | 'machines' | 'times' | 'software'>();
  readonly form = input.required<CaseForm>();
  protected readonly hasSubTypes = hasSubTypes;
  protected readonly upgrades = upgrades;
}
