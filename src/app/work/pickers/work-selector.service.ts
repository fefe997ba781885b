import { inject, Service } from '@angular/core';
import { asPage, Overlays } from '../../core/pages/overlays';
import type { BookTime } from '../../shared/controls/book-time';
import type { Helper, WorkDetail } from '../work-record';
import type {
  AddressInfo,
  CustomCorp,
  DemanderCorp,
  DeviceBranchInfo,
  DeviceClass,
  DeviceInfo,
  DeviceSpecification,
  ServiceRequestInfo,
} from './picker-records';

/**
 * Opens the pickers of the work-order forms. Each takes the present choice, which it never changes,
 * and resolves with the new one, or undefined when the user cancels.
 */
@Service()
export class WorkSelectorService {
  private readonly overlays = inject(Overlays);

  async createDemanderSelector(
    selected: Partial<DemanderCorp> = {},
  ): Promise<DemanderCorp | undefined> {
    const { DemanderSelector } = await import('./demander-selector');
    return this.overlays.openModal(DemanderSelector, { selected });
  }

  /** Offers the customers of the choice's `demanderCorp`. */
  async createCustomerSelector(
    selected: Partial<CustomCorp>,
    flags: { isForQuery?: boolean; isAllowCreate?: boolean } = {},
  ): Promise<CustomCorp | undefined> {
    const { CustomerSelector } = await import('./customer-selector');
    return this.overlays.openModal(CustomerSelector, { selected, ...flags });
  }

  /** Offers the branches of the choice's `customId` and `customCorp`. */
  async createDeviceBranchSelector(
    selected: Partial<DeviceBranchInfo>,
    flags: { isAllowCreate?: boolean } = {},
  ): Promise<DeviceBranchInfo | undefined> {
    const { DeviceBranchSelector } = await import('./device-branch-selector');
    return this.overlays.openModal(DeviceBranchSelector, { selected, ...flags });
  }

  /** `corpId`: the demander; left out in his own form. */
  async createDeviceClassSelector(
    selectedDeviceClass: Partial<DeviceClass> = {},
    options: { corpId?: string; canChooseHeader?: boolean } = {},
  ): Promise<DeviceClass | undefined> {
    const { DeviceClassSelector } = await import('./device-class-selector');
    return this.overlays.openModal(DeviceClassSelector, { selectedDeviceClass, ...options });
  }

  async createAddressSelector(canEditAddress: boolean): Promise<AddressInfo | undefined> {
    const { AddressSelector } = await import('./address-selector');
    return this.overlays.openModal(AddressSelector, { canEditAddress });
  }

  /** Offers the specifications of the choice's `smallClassId`. */
  async createDeviceSpecificationSelector(
    selected: Partial<DeviceSpecification>,
    flags: { isAllowCreate?: boolean } = {},
  ): Promise<DeviceSpecification | undefined> {
    const { DeviceSpecificationSelector } = await import('./device-specification-selector');
    return this.overlays.openModal(DeviceSpecificationSelector, { selected, ...flags });
  }

  /** Offers the brands of the device's `demanderCorp` and `smallClassId`; gives the whole device. */
  async createDeviceBrandSelector(
    selectedDevice: DeviceInfo,
    flags: { isAllowCreate?: boolean; canChooseHeader?: boolean } = {},
  ): Promise<DeviceInfo | undefined> {
    const { DeviceBrandSelector } = await import('./device-brand-selector');
    return this.overlays.openModal(DeviceBrandSelector, { selectedDevice, ...flags });
  }

  /** As `createDeviceBrandSelector`, for filters: without new models, and chosen by "确定" alone. */
  async createDeviceBrandQuerySelector(
    selectedDevice: DeviceInfo,
    flags: { canChooseHeader?: boolean } = {},
  ): Promise<DeviceInfo | undefined> {
    const { DeviceBrandSelector } = await import('./device-brand-selector');
    const inputs = { selectedDevice, isForQuery: true, ...flags };
    return this.overlays.openModal(DeviceBrandSelector, inputs);
  }

  async createBookTimeSelector(): Promise<BookTime | undefined> {
    const { BookTimePicker } = await import('../../shared/controls/book-time');
    return this.overlays.openModal(BookTimePicker, {}, { cssClass: 'modal-four-screen' });
  }

  /** Offers the fault types of the choice's `demanderCorp`; `workSysType`: that of the work type. */
  async createServiceRequestSelector(
    workSysType: string | number,
    selected: Partial<ServiceRequestInfo>,
  ): Promise<ServiceRequestInfo | undefined> {
    const { ServiceRequestSelector } = await import('./service-request-selector');
    const inputs = { workSysType, selectedServiceRequest: selected };
    return this.overlays.openModal(ServiceRequestSelector, inputs);
  }

  /** Offers whoever can help the order's engineer, or everybody in his company. */
  async createHelperSelector(
    work: WorkDetail,
    { fromCompany = false } = {},
  ): Promise<Helper[] | undefined> {
    const { workId, engineer = '', serviceCorp, serviceBranch = '', serviceBranchName = '' } = work;
    const present = (work.togetherEngineerList ?? []).map(({ engineerId, engineerName }) => ({
      userId: engineerId,
      userName: engineerName,
    }));
    const pickEngineers = async () => {
      const { EngineerPicker } = await import('../../shared/pickers/engineer-picker');
      const inputs = {
        forAll: '1',
        workId,
        engineers: present,
        serviceBranch: { branchId: serviceBranch, branchName: serviceBranchName },
        exceptEngineerIds: [engineer],
      };
      return this.overlays.openModal(EngineerPicker, inputs, asPage);
    };
    const pickUsers = async () => {
      const { CorpUserPicker } = await import('../../shared/pickers/corp-user-picker');
      const inputs = { corpId: serviceCorp, checkedUsers: present, exceptUserIds: [engineer] };
      return this.overlays.openModal(CorpUserPicker, inputs, asPage);
    };
    const picked = await (fromCompany ? pickUsers() : pickEngineers());
    return picked
      ?.filter(({ userId }) => userId !== engineer)
      .map(({ userId, userName }) => ({ engineerId: userId, engineerName: userName }));
  }
}
