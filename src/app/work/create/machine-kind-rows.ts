import { Component, input } from '@angular/core';
import { PickerRow } from '../../shared/rows/picker-row';
import { nameWithin } from '../work-texts';
import type { MachineEntries, MachineFields } from './machine-fields';

/** The rows of a form that say what kind of machine an order is about. */
@Component({
  selector: 'app-machine-kind-rows',
  imports: [PickerRow],
  template: `
    @let fields = machine().fields;
    @let deviceClass = entered().deviceClass;
    @let model = entered().model;
    <app-picker-row
      label="设备类型"
      hint=""
      [control]="fields.deviceClass"
      [required]="needsClass()"
      [text]="nameWithin(deviceClass?.largeClassName, deviceClass?.smallClassName)"
      (pick)="machine().openDeviceClassSelector()"
    />
    <app-picker-row
      label="设备规格"
      hint=""
      [control]="fields.specification"
      [required]="needsSpecification()"
      [text]="entered().specification?.name ?? ''"
      (pick)="machine().openDeviceSpecificationSelector()"
    />
    <app-picker-row
      label="品牌型号"
      hint=""
      [control]="fields.model"
      [required]="needsModel()"
      [text]="nameWithin(model?.brandName, model?.modelName)"
      (pick)="machine().openDeviceBrandSelector()"
    />
  `,
})
export class MachineKindRows {
  readonly machine = input.required<MachineFields>();
  readonly entered = input.required<MachineEntries>();
  readonly needsClass = input(false);
  readonly needsSpecification = input(false);
  readonly needsModel = input(false);

  protected readonly nameWithin = nameWithin;
}
