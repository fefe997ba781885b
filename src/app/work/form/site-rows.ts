import { Component, input } from '@angular/core';
import { PickerRow } from '../../shared/rows/picker-row';
import { TextRow } from '../../shared/rows/text-row';
import type { MachineFields } from './machine-fields';

/** The rows of a form that say at which branch the machine stands, and who is there. */
@Component({
  selector: 'app-site-rows',
  imports: [PickerRow, TextRow],
  template: `
    @let fields = machine().fields;
    <app-picker-row
      label="设备网点"
      hint=""
      name="branchName"
      [control]="fields.deviceBranch"
      [required]="needsBranch()"
      (pick)="machine().openDeviceBranchSelector()"
    />
    <app-picker-row
      label="行政区划"
      required
      hint=""
      name="locate"
      [control]="fields.district"
      (pick)="machine().selectDistrict()"
    />
    <app-text-row label="联系人" required hint="请输入联系人" [control]="fields.contactName" />
    <app-text-row
      label="联系电话"
      required
      hint="请输入联系电话"
      keyboard="tel"
      [control]="fields.contactPhone"
    />
  `,
})
export class SiteRows {
  readonly machine = input.required<MachineFields>();
  readonly needsBranch = input(false);
}
