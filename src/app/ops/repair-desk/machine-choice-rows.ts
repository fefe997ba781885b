import { Component, inject, input } from '@angular/core';
import type { FormControl, FormGroup } from '@angular/forms';
import { IonList } from '@ionic/angular/ion-list';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { enter } from '../../shared/forms/entry-draft';
import { PickerRow } from '../../shared/rows/picker-row';
import { KlSelectorService } from '../frame/kl-selector.service';
import type { RepairDto } from '../frame/repair-record';

/** The fields of the machines that a repair request is about, for the forms; all are of one model. */
export const noMachine = { deviceTypeName: '', deviceType: '', deviceCode: '', num: '' };

type MachineFields = Record<keyof typeof noMachine, FormControl<string>>;

/** Chooses machines with their model and numbers, whichever of the rows is tapped. */
@Component({
  selector: 'app-machine-choice-rows',
  imports: [IonList, PickerRow],
  template: `
    @let fields = form().controls;
    <ion-list inset class="form">
      <app-picker-row
        label="机器型号"
        hint=""
        [control]="fields.deviceTypeName"
        (pick)="openDeviceSelector()"
      />
      <app-picker-row
        label="制造号"
        hint=""
        [control]="fields.deviceCode"
        (pick)="openDeviceSelector()"
      />
      <app-picker-row label="终端号" hint="" [control]="fields.num" (pick)="openDeviceSelector()" />
    </ion-list>
  `,
})
export class MachineChoiceRows {
  private readonly selectors = inject(KlSelectorService);
  private readonly messages = inject(MessageService);

  readonly form = input.required<FormGroup & { controls: MachineFields }>();
  /** The type of the request. */
  readonly appType = input<string>();
  /** Gives the bank and the site whose machines are offered. */
  readonly site = input.required<() => RepairDto>();

  protected readonly openDeviceSelector = once(async () => {
    const appType = this.appType();
    if (!appType) return this.messages.presentToast('工单类型为空！');
    const { deviceType, deviceTypeName, deviceCode, num } = this.form().controls;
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
    enter(this.form(), {
      deviceType: chosen.deviceModel?.modelId ?? '',
      deviceTypeName: chosen.deviceModel?.modelName ?? '',
      deviceCode: chosen.serials ?? '',
      num: chosen.deviceCodes ?? '',
    });
  });
}
