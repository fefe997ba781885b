import { Component, computed, inject, input, signal, type OnInit } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonNote } from '@ionic/angular/ion-note';
import { live } from '../../core/forms/live';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { overlayClose } from '../../core/pages/overlays';
import { Needed } from '../../core/records/needed';
import { PageRecord } from '../../core/records/page-record';
import { Server, type CallOptions } from '../../core/server/server';
import { ModalHeader } from '../../shared/pages/modal-header';
import { SelectRow } from '../../shared/rows/select-row';
import { TextRow } from '../../shared/rows/text-row';
import {
  addMachine,
  enteredNumbers,
  hasMachine,
  isInArchive,
  isPaired,
  namesMachines,
  removeMachine,
  type SiteMachine,
} from './machine-choice';
import type { CaseDevice, DeviceModel } from './picker-records';

const root = '/api/wendro/kl/work-baseinfo';

/** Chooses machines of one model: ticked at their site, or typed in. */
@Component({
  selector: 'app-kl-work-device-selector',
  imports: [
    IonCheckbox,
    IonContent,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonNote,
    ModalHeader,
    SelectRow,
    TextRow,
  ],
  template: `
    @let controls = form.controls;
    <ion-header
      modalTitle="选择机器"
      [ready]="!submit.busy() && !!(entered().serials || entered().deviceCodes)"
      (cancelled)="close()"
      (confirmed)="submit()"
    />
    <ion-content>
      @let found = machines.data();
      @if (found?.length !== 0) {
        <ion-list inset>
          <ion-list-header>
            <ion-label>机器型号 [制造号 | 终端号]</ion-label>
          </ion-list-header>
          @for (machine of found; track machine) {
            <ion-item>
              <ion-checkbox
                [checked]="ticked().includes(machine)"
                [disabled]="!!offered() && machine.deviceModel !== offered()"
                (ionChange)="toggle(machine)"
              >
                {{ machine.deviceModelName }} [{{ machine.serial }} | {{ machine.deviceCode }}]
              </ion-checkbox>
            </ion-item>
          }
          @if (!found && !machines.isLoading()) {
            <ion-item
              button
              lines="none"
              [detail]="false"
              (click)="machines.reload({ busy: true })"
            >
              <ion-label>加载失败</ion-label>
              <ion-note slot="end" color="primary">重新加载</ion-note>
            </ion-item>
          }
        </ion-list>
      }
      <ion-list inset class="form">
        @if (models().length) {
          <app-select-row
            label="机器型号"
            dialog
            [control]="controls.modelId"
            [options]="models()"
            (changed)="offered.set(undefined)"
          />
        }
        <app-text-row
          label="制造号"
          hint="多个请用逗号隔开"
          long
          takes="list"
          [control]="controls.serials"
          [max]="150"
          (ionChange)="serialsEntered()"
        />
        <app-text-row
          label="终端号"
          hint="多个请用逗号隔开"
          long
          takes="list"
          [control]="controls.deviceCodes"
          [max]="150"
          (ionChange)="deviceCodesEntered()"
        />
      </ion-list>
    </ion-content>
  `,
})
export class MachinePicker implements OnInit {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);

  /** The present choice, with the site. */
  readonly caseDevice = input<CaseDevice>({});
  /** The type of a CASE or of a repair request. */
  readonly workType = input('');
  readonly close = overlayClose<CaseDevice>();

  protected readonly form = inject(NonNullableFormBuilder).group({
    modelId: '',
    serials: '',
    deviceCodes: '',
  });
  protected readonly entered = computed(() => live(this.form).getRawValue());
  /** The machines at the site. */
  protected readonly machines = new PageRecord((options) => this.findMachines(options));
  protected readonly ticked = signal<readonly SiteMachine[]>([]);
  /** The only model whose machines can be ticked; all can while it is undefined. */
  protected readonly offered = signal<string | undefined>(undefined);
  protected readonly models = computed(() =>
    this.modelList().map(({ modelId, modelName }) => ({ value: modelId, label: modelName })),
  );
  private readonly modelList = signal<readonly DeviceModel[]>([]);
  /** True once the archive was asked for the numbers that belong to those typed last. */
  private readonly lookUp = new Needed(true);
  /** What the form held when the user tapped "确定", with what was looked up for it since. */
  private confirmed?: string;

  ngOnInit(): void {
    const { deviceModel, serials = '', deviceCodes = '' } = this.caseDevice();
    const modelId = deviceModel?.modelId ?? '';
    this.form.setValue({ modelId, serials, deviceCodes });
    this.offered.set(modelId || undefined);
    void this.messages.loadingWhile(this.machines.open({ tell: true }));
    void this.loadModels();
  }

  protected toggle(machine: SiteMachine): void {
    const { modelId } = this.form.controls;
    const choice = this.form.getRawValue();
    if (this.ticked().includes(machine)) {
      const left = removeMachine(choice, machine);
      this.form.reset(left);
      this.ticked.update((machines) => machines.filter((one) => one !== machine));
      if (left.deviceCodes) return;
      this.offered.set(undefined);
      modelId.enable();
    } else {
      this.form.reset({ ...addMachine(choice, machine), modelId: machine.deviceModel });
      this.ticked.update((machines) => [...machines, machine]);
      this.lockModel(machine.deviceModel);
    }
  }

  protected serialsEntered(): void {
    const { modelId } = this.form.getRawValue();
    this.complete('serials', '制造号', 'deviceCodes', 'findDeviceCodesBySerials', { modelId });
  }

  protected deviceCodesEntered(): void {
    this.complete('deviceCodes', '终端号', 'serials', 'findSerialsByDeviceCodes', {});
  }

  protected readonly submit = once(async () => {
    this.confirmed = this.text();
    const isComplete = await this.messages.loadingWhile(this.lookUp.isThere());
    const { modelId, serials, deviceCodes } = this.form.getRawValue();
    // On a slow line the user may have typed others meanwhile.
    if (this.confirmed !== this.text() || !(isComplete || (serials && deviceCodes))) return;
    const chosen = this.modelList().find((model) => model.modelId === modelId);
    const ticked = this.machines.data()?.find((machine) => machine.deviceModel === modelId);
    const deviceModel =
      chosen ??
      (ticked && { modelId, modelName: ticked.deviceModelName }) ??
      this.caseDevice().deviceModel;
    const machines = { ...this.caseDevice(), deviceModel, serials, deviceCodes };
    if (isPaired(machines)) this.close(machines);
    else void this.messages.presentToast('制造号和终端号数量不一致！');
  });

  /** Tidies the numbers of one field, and asks for those that belong into the other. */
  private complete(
    field: 'serials' | 'deviceCodes',
    label: string,
    other: 'serials' | 'deviceCodes',
    endpoint: string,
    query: Record<string, string>,
  ): void {
    const { controls } = this.form;
    this.lookUp.open(async () => true);
    const numbers = enteredNumbers(controls[field].value);
    if (numbers === undefined) {
      void this.messages.presentToast(`${label}不能超过30个字符！`);
      return;
    }
    controls[field].setValue(numbers);
    const complete = Object.values(query).every(Boolean);
    if (!complete || !namesMachines(numbers) || !isInArchive(this.workType())) return;

    // Numbers that the user hasn't typed himself belong to the machines before.
    if (controls[other].pristine) controls[other].reset();
    const before = this.text();
    const body = { ...query, [field]: numbers };
    this.lookUp.open(async (options) => {
      const reply = await this.server.postForm<string | null>(`${root}/${endpoint}`, body, options);
      // Whatever the user has changed meanwhile counts.
      if (reply?.data && this.text() === before) {
        controls[other].reset(reply.data);
        if (this.confirmed === before) this.confirmed = this.text();
      }
      return reply && true;
    });
  }

  private text(): string {
    return JSON.stringify(this.form.getRawValue());
  }

  private async findMachines(options: CallOptions): Promise<{ data: SiteMachine[] } | undefined> {
    const { deviceBranch, deviceBranchName, customId } = this.caseDevice();
    const reply = await this.server.post<Partial<SiteMachine>[] | null>(
      `${root}/listDevice`,
      { deviceBranch, deviceBranchName, customId },
      options,
    );
    if (!reply) return undefined;
    const machines = (reply.data ?? []).map((machine) => ({
      deviceModel: machine.deviceModel ?? '',
      deviceModelName: machine.deviceModelName ?? '',
      serial: machine.serial || '无',
      deviceCode: machine.deviceCode || '无',
    }));
    const choice = this.form.getRawValue();
    const ticked = machines.filter((machine) => hasMachine(choice, machine));
    this.ticked.set(ticked);
    if (ticked.length) this.lockModel(choice.modelId);
    return { data: machines };
  }

  private async loadModels(): Promise<void> {
    const endpoint = `${root}/listDeviceModel`;
    const reply = await this.server.get<DeviceModel[] | null>(endpoint, { needed: true });
    this.modelList.set(reply?.data ?? []);
  }

  /** The machines that have been ticked say which model it is. */
  private lockModel(modelId: string): void {
    this.offered.set(modelId);
    this.form.controls.modelId.disable();
  }
}
