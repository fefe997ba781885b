import { Component, inject, input } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { IonList } from '@ionic/angular/ion-list';
import { MessageService } from '../../core/message.service';
import { once } from '../../core/once';
import { PickerRow } from '../../shared/rows/picker-row';
import { KlSelectorService } from '../frame/kl-selector.service';
import type { RepairDto } from '../frame/repair-record';

/** The fields of the machines that a repair request is about, for the forms; all are of one model. */
export const noMachine = { deviceTypeName: '', deviceType: '', deviceCode: '', num: '' };

/** Chooses them together, whichever of the rows is tapped. */
@Component({
  selector: 'app-machine-rows',
  imports: [IonList, PickerRow],
  template: `
    @let shown = fields();
    <ion-list inset class="form">
      <app-picker-row
        label="机器型号"
        hint=""
        [control]="shown.deviceTypeName"
        (pick)="openDeviceSelector()"
      />
      <app-picker-row
        label="制造号"
        hint=""
        [control]="shown.deviceCode"
        (pick)="openDeviceSelector()"
      />
      <app-picker-row label="终端号" hint="" [control]="shown.num" (pick)="openDeviceSelector()" />
    </ion-list>
  `,
})
export class MachineRows {
  private readonly selectors = inject(KlSelectorService);
  private readonly messages = inject(MessageService);

  readonly fields = input.required<Record<keyof typeof noMachine, FormControl<string>>>();
  /** The type of the request. */
  readonly appType = input<string>();
  /** Gives the bank and the site whose machines are offered. */
  readonly site = input.required<() => RepairDto>();

  protected readonly openDeviceSelector = once(async () => {
    const appType = this.appType();
    if (!appType) return this.messages.presentToast('工单类型为空！');
    const { deviceType, deviceTypeName, deviceCode, num } = this.fields();
    const { bankCode, branchId, branchName } = this.site()();
    const chosen = await this.selectors.createDeviceSelector(
      {
        customId: bankCode,
        deviceBranch: branchId,
        deviceBranchName: branchName,
        deviceModel: { modelId: deviceType.value, modelName: deviceTypeName.value },
        serials: deviceCode.value,
        deviceCodes: num.value,
      },
      appType,
    );
    if (!chosen) return;
    deviceType.setValue(chosen.deviceModel?.modelId ?? '');
    deviceTypeName.setValue(chosen.deviceModel?.modelName ?? '');
    deviceCode.setValue(chosen.serials ?? '');
    num.setValue(chosen.deviceCodes ?? '');
  });
}
