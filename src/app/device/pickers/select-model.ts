import { Component } from '@angular/core';
import { ColumnPicker } from '../../work/pickers/column-picker';
import { DeviceBrandSelector } from '../../work/pickers/device-brand-selector';

/** Chooses a brand that makes machines of the device's small class, and one of its models. */
@Component({
  selector: 'app-select-model',
  imports: [ColumnPicker],
  template: `
    <app-column-picker
      modalTitle="选择品牌型号"
      [canChooseHeader]="true"
      [headings]="brands()"
      [isLoading]="loadData.busy()"
      [selected]="preset()"
      [tapCloses]="false"
      (closed)="choose($event?.heading, $event?.item)"
    />
  `,
})
export class SelectModel extends DeviceBrandSelector {}
