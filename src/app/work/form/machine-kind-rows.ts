import { booleanAttribute, Component, input } from '@angular/core';
import { live } from '../../core/forms/live';
import { PickerRow } from '../../shared/rows/picker-row';
import { nameWithin } from '../work-texts';
import type { MachineFields } from './machine-fields';

/** The rows of a form that say what kind of machine an order is about. */
@Component({
  selector: 'app-machine-kind-rows',
  imports: [PickerRow],
  template: `
    @let fields = machine().fields;
    @let deviceClass = live(fields.deviceClass).value;
    @let model = live(fields.model).value;
    <app-picker-row
      label="设备类型"
      hint=""
      [control]="fields.deviceClass"
      [required]="needsClass()"
      [text]="namesOf(deviceClass?.largeClassName, deviceClass?.smallClassName)"
      (pick)="machine().openDeviceClassSelector()"
    />
    <app-picker-row
      label="设备规格"
      hint=""
      name="name"
      [control]="fields.specification"
      [required]="needsSpecification()"
      (pick)="machine().openDeviceSpecificationSelector()"
    />
    <app-picker-row
      label="品牌型号"
      hint=""
      [control]="fields.model"
      [required]="needsModel()"
      [text]="namesOf(model?.brandName, model?.modelName)"
      (pick)="machine().openDeviceBrandSelector()"
    />
  `,
})
export class MachineKindRows {
  readonly machine = input.required<MachineFields>();
  readonly needsClass = input(false);
  readonly needsSpecification = input(false);
  readonly needsModel = input(false);

  /** With a blank between two names, in place of brackets around the first. */
  readonly plain = input(false, { transform: booleanAttribute });

  protected readonly live = live;

  protected namesOf(group = '', name = ''): string {
    return this.plain() ? `${group} ${name}`.trim() : nameWithin(group, name);
  }
}
