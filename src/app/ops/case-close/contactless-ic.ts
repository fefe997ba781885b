import { Component, computed, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { live } from '../../core/forms/live';
import { MessageService } from '../../core/pages/message.service';
import { overlayClose } from '../../core/pages/overlays';
import { ModalHeader } from '../../shared/pages/modal-header';
import { yesOrNo } from '../../shared/rows/option';
import { SelectRow } from '../../shared/rows/select-row';
import { TextRow } from '../../shared/rows/text-row';
import { optionsOf, type TextMap } from '../frame/options';
import { readerErrors, type MachineProperty } from './machine-property';

/** Whether each machine of a CASE got a contactless card reader, and which. */
@Component({
  selector: 'app-contactless-ic',
  imports: [IonContent, IonLabel, IonList, IonListHeader, ModalHeader, SelectRow, TextRow],
  template: `
    <ion-header
      modalTitle="非接触式读卡器"
      confirmText="保存"
      (cancelled)="close()"
      (confirmed)="submit()"
    />
    <ion-content>
      @for (one of machinePropertyList(); track one.comKey) {
        @let answers = one.answers.controls;
        <ion-list inset class="form">
          <ion-list-header>
            <ion-label>机器:{{ one.machine }}</ion-label>
          </ion-list-header>
          <app-select-row
            label="是否安装非接触式读卡器"
            required
            dialog
            [control]="answers.hasContactlessICReform"
            [options]="yesOrNo"
          />
          @if (live(answers.hasContactlessICReform).value === 'Y') {
            <app-select-row
              label="非接触式IC卡读卡器模块"
              required
              dialog
              [control]="answers.partModuleId"
              [options]="modules()"
            />
            <app-text-row label="非接触式读卡器备件编号" required [control]="answers.partId" />
          }
        </ion-list>
      }
    </ion-content>
  `,
  styles: `
    ion-list-header {
      padding-bottom: var(--space-1);
      font-size: var(--text-md);
    }
  `,
})
export class ContactlessIc {
  private readonly messages = inject(MessageService);

  readonly machinePropertyList = input<readonly MachineProperty[]>([]);
  readonly zModuleICReaderMap = input<TextMap>();
  readonly close = overlayClose<readonly MachineProperty[]>();

  protected readonly modules = computed(() => optionsOf(this.zModuleICReaderMap()));
  protected readonly yesOrNo = yesOrNo;
  protected readonly live = live;

  protected submit(): void {
    const errors = readerErrors(this.machinePropertyList());
    if (!errors.length) return this.close(this.machinePropertyList());
    for (const { answers } of this.machinePropertyList()) {
      for (const control of Object.values(answers.controls)) control.updateValueAndValidity();
      answers.markAllAsTouched();
    }
    for (const error of errors) void this.messages.presentToast(error);
  }
}
