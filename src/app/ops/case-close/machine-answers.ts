import { Component, computed, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { createOutline } from 'ionicons/icons';
import { once } from '../../core/pages/once';
import { Overlays } from '../../core/pages/overlays';
import { yesOrNo } from '../../shared/rows/option';
import { SelectRow } from '../../shared/rows/select-row';
import { TextRow } from '../../shared/rows/text-row';
import { optionsOf } from '../frame/options';
import { CloseForm } from './close-form';
import type { MachineProperty } from './machine-property';
import { MachineRows } from './machine-rows';

/** What the engineer tells of the machines when he closes their CASE. */
@Component({
  selector: 'app-machine-answers',
  imports: [IonIcon, IonItem, IonLabel, MachineRows, SelectRow, TextRow],
  template: `
    @let asks = closing.asks();
    @let machines = closing.machinePropertyList();
    @if (asks.firstCase) {
      <app-select-row
        label="新机器型号"
        required
        hint="请选择新机器型号"
        [control]="fields.newModelId"
        [options]="models()"
      />
      <app-text-row
        label="新制造号"
        required
        hint="请输入新制造号"
        takes="list"
        [control]="fields.newSerial"
        [long]="machines.length > 1"
      />
    }
    @if (asks.ifShowNewDeviceCode) {
      <app-text-row
        label="新终端编号"
        required
        hint="请输入新终端编号"
        takes="list"
        [control]="fields.newDeviceCode"
        [long]="machines.length > 1"
      />
    }
    @if (closing.showManMade()) {
      <app-select-row
        label="是否人为损坏"
        required
        [control]="fields.manMade"
        [options]="manMade()"
      />
    }
    @if (asks.dealWay) {
      <app-machine-rows heading="PM处理方式">
        @for (one of machines; track one.comKey) {
          <app-select-row
            dialog
            [control]="one.answers.controls.dealWay"
            [label]="labelOf(one)"
            [options]="dealWays()"
          />
        }
      </app-machine-rows>
    }
    @if (asks.videoMonitor) {
      <app-machine-rows heading="视频监控系统编号">
        @for (one of machines; track one.comKey) {
          <app-text-row [control]="one.answers.controls.videoMonitor" [label]="labelOf(one)" />
        }
      </app-machine-rows>
    }
    @if (asks.showNeedPaste) {
      <app-machine-rows heading="本次PM是否粘贴预设一维条码">
        @for (one of machines; track one.comKey) {
          <app-select-row
            dialog
            [control]="one.answers.controls.needPaste"
            [label]="labelOf(one)"
            [options]="yesOrNo"
          />
        }
      </app-machine-rows>
    }
    @if (asks.showSoftVersion) {
      <ion-item button lines="none" [detail]="false" (click)="editSoftVersion()">
        <ion-label>软件版本</ion-label>
        <ion-icon slot="end" color="primary" [icon]="createOutline" />
      </ion-item>
    }
  `,
})
export class MachineAnswers {
  private readonly overlays = inject(Overlays);
  protected readonly closing = inject(CloseForm);
  protected readonly fields = this.closing.form.controls;

  protected readonly models = computed(() => optionsOf(this.closing.caseDto()?.modelMap));
  protected readonly manMade = computed(() => optionsOf(this.closing.manMadeMap()));
  protected readonly dealWays = computed(() => optionsOf(this.closing.dealWayMap()));
  protected readonly yesOrNo = yesOrNo;
  protected readonly createOutline = createOutline;

  /** Where it is narrow, the serial number stands in a line of its own. */
  protected labelOf({ machine }: MachineProperty): string {
    return `机器:${machine.replace('(', '\u200b(')}`;
  }

  protected readonly editSoftVersion = once(async () => {
    const { SoftVersion } = await import('./soft-version');
    await this.overlays.openModal(SoftVersion, {
      machinePropertyList: this.closing.machinePropertyList(),
      softVersionMap: this.closing.caseDto()?.softVersionMap,
    });
  });
}
