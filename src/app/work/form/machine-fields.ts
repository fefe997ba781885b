import { inject } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { serialsIn } from '../../core/forms/entered-texts';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { Overlays } from '../../core/pages/overlays';
import { Needed } from '../../core/records/needed';
import { Server } from '../../core/server/server';
import { formNeeds } from '../../shared/forms/form-waits';
import { preset } from '../../shared/forms/preset';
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
import type { FoundDevice } from './found-device';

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
  /** Whether look-ups name the demander. In his own form the server knows him by the session. */
  namesDemander: boolean;
  /** For a machine that was served: it is looked up with its place, and another class empties its model. */
  isServed?: boolean;
  /** Whether the user may type an entry that the server doesn't hold. */
  mayAdd(entry: 'customer' | 'deviceBranch' | 'specification' | 'model'): boolean;
}

/** What the archive of machines may fill in. */
const ofArchive = [
  'model',
  'customer',
  'deviceBranch',
  'district',
  'contactName',
  'contactPhone',
  'address',
] as const;

/**
 * Fills these fields in, by the pickers and from the archive of machines. What the user has chosen or typed
 * is dirty: it stays, whatever the archive says.
 */
export class MachineFields {
  private readonly selectors = inject(WorkSelectorService);
  private readonly cityPicker = inject(CityPickerService);
  private readonly messages = inject(MessageService);
  private readonly server = inject(Server);
  private readonly overlays = inject(Overlays);
  readonly fields: MachineControls;
  private readonly context: MachineContext;
  /** What stood in the fields before the archive was asked. */
  private start: Partial<MachineEntries> = {};
  /** The number of the machine whose data the archive has filled in, or will. */
  private serial?: string;
  private readonly found = new Needed<FoundDevice | null>(null, (device) => this.fillIn(device));

  constructor(fields: MachineControls, context: MachineContext) {
    this.fields = fields;
    this.context = context;
    this.begin();
    formNeeds(fields.serials, () => this.found.isThere());
  }

  /** Call it for another order, with which the fields have been filled. */
  begin(start: Partial<MachineEntries> = {}): void {
    this.start = start;
    this.serial = undefined;
    this.found.open(nothing);
  }

  /** Call it when a kept form has been put back. */
  restored(): void {
    const { serials, deviceClass } = this.fields;
    this.serial = this.firstSerial();
    if (serials.dirty || deviceClass.dirty) this.findDeviceInfo();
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
    if (isKnown(chosen.customId)) this.findDeviceInfo();
    // The archive has no machines of a customer that was typed in.
    else this.found.open(nothing);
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
    this.enterBranch(chosen, choose);
    // With the branch, the user has chosen its customer.
    customer.markAsDirty();
    if (this.context.isServed && isKnown(chosen.branchId)) this.findDeviceInfo();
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
    this.findDeviceInfo();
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
    this.findDeviceInfo();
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
    if (isKnown(modelId)) this.findDeviceInfo();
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
  findDeviceInfo(): void {
    const { deviceClass, specification, model, customer, deviceBranch } = this.fields;
    const { namesDemander, isServed } = this.context;
    const serial = this.firstSerial();
    if (this.serial && serial !== this.serial) this.forget();
    const query = {
      demanderCorp: this.context.demanderCorp(),
      serial,
      smallClassId: deviceClass.value?.smallClassId,
      specification: namesDemander ? undefined : specification.value?.id,
      // What the archive knows itself doesn't narrow the search.
      modelId: this.isOfArchive('model') ? undefined : model.value?.modelId,
      brandId: this.isOfArchive('model') ? undefined : model.value?.brandId,
      customId: this.isOfArchive('customer') ? undefined : customer.value?.customId,
      branchId:
        !isServed || this.isOfArchive('deviceBranch') ? undefined : deviceBranch.value?.branchId,
    };
    if (!query.demanderCorp || !serial || !query.smallClassId) return this.found.open(nothing);
    this.serial = serial;
    this.found.open(async (options) => {
      const address = '/api/device/device-info/findByWhere';
      const reply = await this.server.post<FoundDevice | null>(address, query, options);
      return reply && (reply.data ?? null);
    });
  }

  /** Takes back what the archive has filled in, for another machine. What the user has entered stays. */
  forget(): void {
    for (const name of ofArchive) {
      if (this.isOfArchive(name)) this.fields[name].reset(this.start[name] as never);
    }
    this.serial = undefined;
    this.found.open(nothing);
  }

  /** The serial number, if it is that of a machine which the archive has found. */
  foundSerial(): string | null {
    const found = this.found.value()?.serial;
    return found === this.firstSerial() ? (found ?? null) : null;
  }

  private firstSerial(): string {
    return serialsIn(this.fields.serials.value)[0].trim();
  }

  private isOfArchive(name: (typeof ofArchive)[number]): boolean {
    const { pristine, value } = this.fields[name];
    return pristine && value !== (this.start[name] ?? null);
  }

  private fillIn(found: FoundDevice | null): void {
    const { serials, deviceClass, model, customer, deviceBranch } = this.fields;
    const { smallClassId, brandId, customId, branchId } = found ?? {};
    // The user may be typing another number.
    if (!found || this.firstSerial() !== this.serial) return;
    const [, ...others] = serialsIn(serials.value);
    serials.setValue([found.serial, ...others].join());
    this.serial = found.serial;
    if (smallClassId) {
      const { largeClassId = '', largeClassName = '', smallClassName } = found;
      deviceClass.setValue({ largeClassId, largeClassName, smallClassId, smallClassName });
    }
    // When only the brand has been chosen, the archive adds the model.
    const isOpen = brandId === model.value?.brandId && !model.value?.modelId;
    if (brandId && (model.pristine || isOpen)) {
      const { brandName = '', modelId, modelName } = found;
      model.reset({ brandId, brandName, modelId, modelName });
    }
    if (customId) {
      const { customCorp: id = '', customCorpName: name = '' } = found;
      preset(customer, { customId, id, name });
    }
    if (branchId && deviceBranch.pristine) {
      const { branchName = '', contactPhone: branchPhone, districtName: areaName } = found;
      this.enterBranch({ ...found, branchId, branchName, branchPhone, areaName }, preset);
    }
  }

  /** Enters the branch with its contact and address. */
  private enterBranch(
    branch: DeviceBranchInfo,
    put: <Value>(field: Field<Value>, value: Value | null) => void,
  ): void {
    const { deviceBranch, district, contactName, contactPhone, address } = this.fields;
    // What was there before a first branch stays, if the branch has no such data.
    const isFirst = !deviceBranch.value;
    const fill = <Value>(field: Field<Value>, value: Value | null) => {
      if (value || !isFirst) put(field, value);
    };
    put(deviceBranch, branch);
    const { district: areaCode, areaName: locate = '' } = branch;
    fill(district, areaCode ? { areaCode, locate } : null);
    fill(contactName, branch.contactName ?? null);
    fill(contactPhone, branch.contactPhone ?? null);
    fill(address, branch.address ?? null);
  }

  /** The branch that the user has typed in, as it stands in the form now. */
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

/** What the archive is asked while there is no machine to look up. */
const nothing = async () => null;

function choose<Value>(field: Field<Value>, value: Value | null): void {
  field.setValue(value);
  field.markAsDirty();
}
