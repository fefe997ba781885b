import { Component, computed, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonNote } from '@ionic/angular/ion-note';
import { overlayClose } from '../../core/pages/overlays';
import { ModalHeader } from '../../shared/pages/modal-header';
import { SelectRow } from '../../shared/rows/select-row';
import { optionsOf } from '../frame/options';
import type { SoftVersionMap } from './close-data';
import type { MachineProperty } from './machine-property';

const softwares = [
  {
    name: '软件版本',
    now: 'softVersionNameNow',
    latest: 'softVersionNew',
    answer: 'softVersion',
    versions: 'versionSoft',
  },
  {
    name: 'SP版本',
    now: 'spSoftVersionNameNow',
    latest: 'spSoftVersionNew',
    answer: 'spSoftVersion',
    versions: 'versionSP',
  },
  {
    name: 'BV版本',
    now: 'bvSoftVersionNameNow',
    latest: 'bvSoftVersionNew',
    answer: 'bvSoftVersion',
    versions: 'versionBV',
  },
] as const;

const registrations = [
  { value: '1', label: '本次需要登记' },
  { value: '2', label: '本次不需要登记' },
];

/** Which versions a CASE registers for each of its machines. What is chosen stands in the machines at once. */
@Component({
  selector: 'app-soft-version',
  imports: [IonContent, IonItem, IonLabel, IonList, IonListHeader, IonNote, ModalHeader, SelectRow],
  template: `
    <ion-header
      modalTitle="软件版本"
      confirmText="保存"
      (cancelled)="close()"
      (confirmed)="close(machinePropertyList())"
    />
    <ion-content>
      @for (one of machinePropertyList(); track one.comKey) {
        <ion-list inset class="form">
          <ion-list-header>
            <ion-label>机器:{{ one.machine }}</ion-label>
          </ion-list-header>
          @if (one.hasExist === 1) {
            @for (software of softwares; track software.name) {
              <ion-item lines="inset">
                <ion-label>{{ software.name }}</ion-label>
                <ion-note slot="end">
                  当前版本：{{ one[software.now] }}
                  <div>最新版本：{{ one[software.latest] }}</div>
                </ion-note>
              </ion-item>
            }
            <app-select-row
              label="软件版本登记"
              dialog
              hint="请选择软件版本登记"
              [control]="one.answers.controls.hasUpdate"
              [options]="registrations"
            />
            @for (software of softwares; track software.name) {
              <app-select-row
                dialog
                [control]="one.answers.controls[software.answer]"
                [hint]="'请选择' + software.name"
                [label]="'新登记的' + software.name"
                [options]="versions()[software.versions]"
              />
            }
          } @else if (one.hasExist === 2) {
            <ion-item lines="none">
              <ion-label color="danger">此机器系统中不存在</ion-label>
            </ion-item>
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

    ion-note div {
      color: var(--ion-color-danger);
    }
  `,
})
export class SoftVersion {
  readonly machinePropertyList = input<readonly MachineProperty[]>([]);
  readonly softVersionMap = input<SoftVersionMap>();
  readonly close = overlayClose<readonly MachineProperty[]>();

  protected readonly versions = computed(() => {
    const { versionSoft, versionSP, versionBV } = this.softVersionMap() ?? {};
    return {
      versionSoft: optionsOf(versionSoft),
      versionSP: optionsOf(versionSP),
      versionBV: optionsOf(versionBV),
    };
  });
  protected readonly softwares = softwares;
  protected readonly registrations = registrations;
}
