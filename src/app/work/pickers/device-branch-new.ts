import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonList } from '@ionic/angular/ion-list';
import { live } from '../../core/forms/live';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { overlayClose } from '../../core/pages/overlays';
import { ModalHeader } from '../../shared/pages/modal-header';
import { CityPickerService } from '../../shared/pickers/area/city-picker.service';
import { PickerRow } from '../../shared/rows/picker-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { TextRow } from '../../shared/rows/text-row';
import { newEntryId, type DeviceBranchInfo } from './picker-records';

/** Takes a branch that the server doesn't hold; for a modal of class "modal-center-menu". */
@Component({
  selector: 'app-wendro-device-branch-new',
  imports: [IonList, ModalHeader, PickerRow, TextAreaRow, TextRow],
  template: `
    <ion-header
      confirmText="提交"
      [modalTitle]="(name() ? '编辑' : '添加') + '新网点'"
      [ready]="!!name()"
      (cancelled)="close()"
      (confirmed)="submit()"
    />
    <ion-list class="form">
      <app-text-row
        label="网点名称"
        hint="请输入网点名称"
        [max]="100"
        [control]="fields.branchName"
      />
      <app-picker-row
        label="行政区划"
        hint="请选择行政区划"
        [control]="fields.districtName"
        (pick)="selectDistrict()"
      />
      <app-text-row label="联系人" hint="请输入联系人" [control]="fields.contactName" />
      <app-text-row
        label="联系电话"
        hint="请输入联系电话"
        keyboard="tel"
        [control]="fields.contactPhone"
      />
      <app-text-area-row label="详细地址" hint="请输入详细地址" [control]="fields.address" />
    </ion-list>
  `,
})
export class DeviceBranchNew implements OnInit {
  private readonly messages = inject(MessageService);
  private readonly cities = inject(CityPickerService);

  /** The entry to edit, which stays as it is. */
  readonly selectedDeviceBranch = input<DeviceBranchInfo>();
  readonly close = overlayClose<DeviceBranchInfo>();

  private readonly form = inject(NonNullableFormBuilder).group({
    branchName: '',
    district: '',
    districtName: '',
    contactName: '',
    contactPhone: '',
    address: '',
  });
  protected readonly fields = this.form.controls;
  protected readonly name = computed(() => live(this.fields.branchName).value);

  ngOnInit(): void {
    this.form.patchValue(this.selectedDeviceBranch() ?? {});
  }

  protected readonly selectDistrict = once(async () => {
    const area = await this.cities.openCityPicker();
    if (area) this.form.patchValue({ district: area.areaCode, districtName: area.locate });
  });

  protected submit(): void {
    const entered = this.form.getRawValue();
    if (!entered.branchName.trim()) {
      this.fields.branchName.reset();
      void this.messages.presentToast('请输入网点名称！');
      return;
    }
    const areaName = entered.districtName;
    this.close({ ...this.selectedDeviceBranch(), ...entered, areaName, branchId: newEntryId });
  }
}
