import { inject } from '@angular/core';
import type { AbstractControl, FormControl } from '@angular/forms';
import { MessageService } from '../../core/message.service';
import { once } from '../../core/once';
import { Overlays } from '../../core/overlays';
import { Server } from '../../core/server';
import {
  type AreaSelection,
  CityPickerService,
} from '../../shared/pickers/area/city-picker.service';
import {
  type CustomCorp,
  type DeviceBranchInfo,
  type DeviceClass,
  type DeviceModel,
  type DeviceSpecification,
  isKnown,
  newEntryId,
} from '../pickers/picker-records';
import { WorkSelectorService } from '../pickers/work-selector.service';
import { serialsIn } from './entered-texts';
import type { FoundDevice } from './work-request';

type Field<Value> = FormControl<Value | null>;

/** The fields of a form that say which machine an order is about, and where it stands. */
export interface MachineControls {
  customer: Field<CustomCorp>;
  /** Joined by commas; the archive is asked for the first. */
  serials: Field<string>;
  deviceClass: Field<DeviceClass>;
  specification: Field<DeviceSpecification>;
  /** Or a brand alone. */
  model: Field<DeviceModel>;
  deviceBranch: Field<DeviceBranchInfo>;
  district: Field<Pick<AreaSelection, 'areaCode' | 'locate'>>;
  contactName: Field<string>;
  contactPhone: Field<string>;
  address: Field<string>;
}

/** What they hold. */
export type MachineEntries = { [Name in keyof MachineControls]: MachineControls[Name]['value'] };

/** What depends on the form around these fields. */
export interface MachineContext {
  demanderCorp(): string | undefined;
  /** Off in the demander's own form, where the server knows whose data it is asked for. */
  namesDemander: boolean;
  /** On for a machine that has been served: it is looked up with its place, and another class takes its model away. */
  isServed?: boolean;
  /** Whether the user may type an entry that the server doesn't hold. */
  mayAdd(entry: 'customer' | 'deviceBranch' | 'specification' | 'model'): boolean;
}

/** Fills these fields in, by the pickers and from the archive of machines. */
export class MachineFields {
  private readonly selectors = inject(WorkSelectorService);
  private readonly cityPicker = inject(CityPickerService);
  private readonly messages = inject(MessageService);
  private readonly server = inject(Server);
  private readonly overlays = inject(Overlays);
  readonly fields: MachineControls;
  private readonly context: MachineContext;
  /** The serial number of the machine that the archive has found, and what it has filled in over what. */
  private found?: string;
  private readonly filledIn = new Map<AbstractControl, { value: unknown; before: unknown }>();

  constructor(fields: MachineControls, context: MachineContext) {
    this.fields = fields;
    this.context = context;
  }

  readonly openCustomCorpSelector = once(async () => {
    const { customer, deviceBranch, district, contactName, contactPhone, address } = this.fields;
    if (!this.context.demanderCorp()) return this.messages.presentToast('请先选择委托商！');
    const chosen = await this.selectors.createCustomerSelector(
      { ...customer.value, demanderCorp: this.namedDemander() },
      { isAllowCreate: this.context.mayAdd('customer') },
    );
    if (!chosen) return;
    // What was typed before any customer was chosen is about this one.
    const place = [deviceBranch, district, contactName, contactPhone, address];
    if (customer.value || deviceBranch.value) for (const one of place) one.reset();
    choose(customer, chosen);
    if (isKnown(chosen.customId)) void this.findDeviceInfo();
  });

  readonly openDeviceBranchSelector = once(async () => {
    const { customer, deviceBranch } = this.fields;
    if (!customer.value) return this.messages.presentToast('请先选择客户！');
    const { customId, id: customCorp } = customer.value;
    const chosen = await this.selectors.createDeviceBranchSelector(
      { ...deviceBranch.value, ...this.typedBranch(), customId, customCorp },
      { isAllowCreate: this.context.mayAdd('deviceBranch') },
    );
    if (!chosen) return;
    this.enterBranch(chosen);
    deviceBranch.markAsDirty();
    if (this.context.isServed && isKnown(chosen.branchId)) void this.findDeviceInfo();
  });

  readonly selectDistrict = once(async () => {
    const { district } = this.fields;
    const chosen = await this.cityPicker.openCityPicker(district.value?.areaCode);
    if (chosen) choose(district, chosen);
  });

  readonly openDeviceClassSelector = once(async () => {
    const { deviceClass, specification, model } = this.fields;
    if (!this.context.demanderCorp()) return this.messages.presentToast('请先选择委托商！');
    const chosen = await this.selectors.createDeviceClassSelector(deviceClass.value ?? undefined, {
      corpId: this.namedDemander(),
    });
    if (!chosen) return;
    const isOther = chosen.smallClassId !== deviceClass.value?.smallClassId;
    if (this.context.isServed && isOther) model.reset();
    choose(deviceClass, chosen);
    specification.reset();
    void this.findDeviceInfo();
  });

  readonly openDeviceSpecificationSelector = once(async () => {
    const { deviceClass, specification } = this.fields;
    const smallClassId = deviceClass.value?.smallClassId;
    if (!smallClassId) return this.messages.presentToast('请先选择设备类型！');
    const chosen = await this.selectors.createDeviceSpecificationSelector(
      { ...specification.value, smallClassId },
      { isAllowCreate: this.context.mayAdd('specification') },
    );
    if (!chosen) return;
    choose(specification, chosen);
    void this.findDeviceInfo();
  });

  readonly openDeviceBrandSelector = once(async () => {
    const { deviceClass, model } = this.fields;
    const smallClassId = deviceClass.value?.smallClassId;
    const stop = this.context.isServed ? '' : '！';
    if (!smallClassId) return this.messages.presentToast(`请先选择设备类型${stop}`);
    const chosen = await this.selectors.createDeviceBrandSelector(
      { ...model.value, smallClassId, demanderCorp: this.context.demanderCorp() },
      { isAllowCreate: this.context.mayAdd('model'), canChooseHeader: true },
    );
    if (!chosen) return;
    const { brandId = '', brandName = '', modelId, modelName } = chosen;
    choose(model, { brandId, brandName, modelId, modelName });
    if (isKnown(modelId)) void this.findDeviceInfo();
  });

  /** A machine that bears no number gets one; `several`: behind the numbers that are there. */
  readonly autoCreateSerialPopover = once(async (event: Event, several = false) => {
    const { serials } = this.fields;
    const { SerialCreatePopover } = await import('../../shared/popovers/serial-create-popover');
    const created = await this.overlays.openPopover(SerialCreatePopover, {}, { event });
    const present = serials.value?.trim();
    if (!created || (present && !several)) return;
    choose(serials, present ? `${present},${created.serial}` : created.serial);
  });

  /** Looks the machine up as soon as its serial number and class are known, and fills in what is found. */
  async findDeviceInfo({ fills = true } = {}): Promise<void> {
    const { serials, deviceClass, specification, model, customer, deviceBranch } = this.fields;
    const [serial] = serialsIn(serials.value).map((one) => one.trim());
    const demanderCorp = this.context.demanderCorp();
    const smallClassId = deviceClass.value?.smallClassId;
    if (!demanderCorp || !serial || !smallClassId) return;
    if (serial !== this.found) this.forget();

    const asked = this.values();
    const isAsAsked = (field: AbstractControl) => field.value === asked.get(field);
    const reply = await this.server.post<FoundDevice | null>(
      '/api/device/device-info/findByWhere',
      {
        demanderCorp,
        serial,
        smallClassId,
        specification: this.context.namesDemander ? undefined : specification.value?.id,
        modelId: this.ofUser(model)?.modelId,
        brandId: this.ofUser(model)?.brandId,
        customId: this.ofUser(customer)?.customId,
        branchId: this.context.isServed ? this.ofUser(deviceBranch)?.branchId : undefined,
      },
      { needed: true },
    );

    // The user may have gone on meanwhile: his choices count for more than a late reply.
    const choices = [deviceClass, specification, model, customer, deviceBranch];
    const [first, ...others] = serialsIn(serials.value);
    if (!reply?.data || first.trim() !== serial || !choices.every(isAsAsked)) return;
    // It has told before where this machine stands: a branch that the user has chosen since stays.
    const isTold =
      reply.data.serial === this.found && reply.data.customId === customer.value?.customId;
    this.found = reply.data.serial;
    if (!fills) return;
    serials.setValue([reply.data.serial, ...others].join());
    const before = this.values();
    this.setDeviceInfo(reply.data);
    if (!isTold || !this.ofUser(deviceBranch)) this.setCustomInfo(reply.data, isAsAsked);
    this.noteFilledIn(before);
  }

  /** For `forget`: what stands now in the place of what. */
  private noteFilledIn(before: ReadonlyMap<AbstractControl, unknown>): void {
    for (const [field, value] of this.values()) {
      const stood = before.get(field);
      if (value === stood || field === this.fields.deviceClass) continue;
      const last = this.filledIn.get(field);
      this.filledIn.set(field, { value, before: last?.value === stood ? last?.before : stood });
    }
  }

  private values(): Map<AbstractControl, unknown> {
    return new Map(
      Object.values(this.fields).map((field: AbstractControl) => [field, field.value]),
    );
  }

  /** What the archive knows itself doesn't narrow the next search. */
  private ofUser<Value>(field: Field<Value>): Value | null {
    return field.value === this.filledIn.get(field)?.value ? null : field.value;
  }

  /** Another machine stands elsewhere: but for what the user has changed, all is as before the last one. */
  forget(): void {
    for (const [field, { value, before }] of this.filledIn) {
      if (field.value === value) field.reset(before);
    }
    this.filledIn.clear();
    this.found = undefined;
  }

  /** The serial number, if it is that of a machine which the archive has found. */
  foundSerial(): string | null {
    const [first] = serialsIn(this.fields.serials.value);
    return first.trim() === this.found ? this.found : null;
  }

  private setDeviceInfo(found: FoundDevice): void {
    const { deviceClass, model } = this.fields;
    const { smallClassId, brandId, modelId } = found;
    if (smallClassId) {
      const { largeClassId = '', largeClassName = '', smallClassName } = found;
      deviceClass.setValue({ largeClassId, largeClassName, smallClassId, smallClassName });
    }
    const known = brandId === model.value?.brandId && modelId === model.value?.modelId;
    if (brandId && !known) {
      const { brandName = '', modelName } = found;
      model.setValue({ brandId, brandName, modelId, modelName });
    }
  }

  private setCustomInfo(found: FoundDevice, mayEnter: (field: AbstractControl) => boolean): void {
    const { customId, customCorp = '', customCorpName = '', branchId, branchName = '' } = found;
    const { customer, deviceBranch } = this.fields;
    if (customId && customId !== customer.value?.customId) {
      customer.setValue({ customId, id: customCorp, name: customCorpName });
    }
    if (branchId && branchId !== deviceBranch.value?.branchId) {
      const { contactPhone: branchPhone, districtName: areaName } = found;
      this.enterBranch({ ...found, branchId, branchName, branchPhone, areaName }, mayEnter);
    }
  }

  /** With its contact and address, but for the fields that the user has changed. */
  private enterBranch(branch: DeviceBranchInfo, mayEnter = (_: AbstractControl) => true): void {
    const { deviceBranch, district, contactName, contactPhone, address } = this.fields;
    // What stood there before any branch did stays where this one says nothing.
    const isFirst = !deviceBranch.value;
    const fill = <Value>(field: Field<Value>, value: Value | null) => {
      if (mayEnter(field) && (value || !isFirst)) field.setValue(value);
    };
    deviceBranch.setValue(branch);
    const { district: areaCode, areaName: locate = '' } = branch;
    fill(district, areaCode ? { areaCode, locate } : null);
    fill(contactName, branch.contactName ?? null);
    fill(contactPhone, branch.contactPhone ?? null);
    fill(address, branch.address ?? null);
  }

  /** A branch that the user has typed is shown again as it stands in the form by now. */
  private typedBranch(): Partial<DeviceBranchInfo> | undefined {
    const { deviceBranch, district, contactName, contactPhone, address } = this.fields;
    if (deviceBranch.value?.branchId !== newEntryId) return undefined;
    return {
      district: district.value?.areaCode,
      districtName: district.value?.locate,
      areaName: district.value?.locate,
      contactName: contactName.value ?? '',
      contactPhone: contactPhone.value ?? '',
      address: address.value ?? '',
    };
  }

  private namedDemander(): string | undefined {
    return this.context.namesDemander ? this.context.demanderCorp() : undefined;
  }
}

/** What the user has done himself is kept when the phone ends the app. */
function choose<Value>(field: Field<Value>, value: Value): void {
  field.setValue(value);
  field.markAsDirty();
}
