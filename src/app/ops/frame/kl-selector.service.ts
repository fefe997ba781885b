import { inject, Service } from '@angular/core';
import { Overlays } from '../../core/pages/overlays';
import type { BookTime } from '../../shared/controls/book-time';
import type { BankLookup } from './bank-lookups';
import type { Lookup } from './lookups';
import type {
  CaseDevice,
  Custom,
  DeviceBranch,
  DeviceModel,
  Engineer,
  Manager,
  ServiceBranch,
} from './picker-records';

/**
 * Opens the pickers of the maker's module. Each takes the present choice, which it never changes,
 * and resolves with the new one, or undefined when the user cancels.
 */
@Service()
export class KlSelectorService {
  private readonly overlays = inject(Overlays);

  async createServiceBranchSelector(selected: Partial<ServiceBranch> = {}) {
    const { serviceBranches } = await import('./lookups');
    return this.lookUp(serviceBranches, selected);
  }

  /** Offers the engineers of the choice's `serviceBranch`, or all. */
  async createEngineerSelector(selected: Partial<Engineer> = {}) {
    const { engineers } = await import('./lookups');
    return this.lookUp(engineers, selected);
  }

  async createManagerSelector(selected: Partial<Manager> = {}) {
    const { managers } = await import('./lookups');
    return this.lookUp(managers, selected);
  }

  /** Offers the sites of the choice's `serviceBranch` and `bankCode`; a typed one has no id. */
  async createDeviceBranchSelector(selected: Partial<DeviceBranch>) {
    const { deviceBranches } = await import('./lookups');
    return this.lookUp(deviceBranches, selected);
  }

  async createDeviceModelSelector(selected: Partial<DeviceModel> = {}) {
    const { deviceModels } = await import('./lookups');
    return this.lookUp(deviceModels, selected);
  }

  /** Each entry is a name and a phone number, joined by a comma. */
  async createEscortNameSelector(options: {
    escortNameList: readonly string[];
    selectedEscortName: string;
  }): Promise<string | undefined> {
    const { escortsOf } = await import('./lookups');
    const selected = { escort: options.selectedEscortName };
    return (await this.lookUp(escortsOf(options.escortNameList), selected))?.escort;
  }

  /** A head office or a branch, of those that the choice's `serviceBranch` serves. */
  async createCustomSelector(selected: Partial<Custom> = {}) {
    const { anyBank } = await import('./bank-lookups');
    return this.lookUpBank(anyBank, selected);
  }

  /** A bank's branch. */
  async createCustomSubSelector(selected: Partial<Custom> = {}) {
    const { bankBranch } = await import('./bank-lookups');
    return this.lookUpBank(bankBranch, selected);
  }

  /** A bank for the choice's `repairId` and `serviceId`. */
  async createCustomRepairSelector(selected: Partial<Custom>) {
    const { repairBank } = await import('./bank-lookups');
    return this.lookUpBank(repairBank, selected);
  }

  async createEngineerMultipleSelector(
    checkedEngineerList: readonly Engineer[] = [],
  ): Promise<readonly Engineer[] | undefined> {
    const { EngineersPicker } = await import('./engineers-picker');
    return this.overlays.openModal(EngineersPicker, { checkedEngineerList });
  }

  /** The machines of a site; `workType`: the type of the CASE or of the repair request. */
  async createDeviceSelector(
    caseDevice: CaseDevice,
    workType = '',
  ): Promise<CaseDevice | undefined> {
    const { MachinePicker } = await import('./machine-picker');
    return this.overlays.openModal(MachinePicker, { caseDevice, workType });
  }

  async createBookTimeSelector(): Promise<BookTime | undefined> {
    const { BookTimePicker } = await import('../../shared/controls/book-time');
    return this.overlays.openModal(BookTimePicker, {}, { cssClass: 'modal-four-screen' });
  }

  private async lookUp<Row extends object>(
    lookup: Lookup<Row>,
    selected: Partial<Row>,
  ): Promise<Row | undefined> {
    const { LookupPicker } = await import('./lookup-picker');
    return this.overlays.openModal(LookupPicker<Row>, { lookup, selected });
  }

  private async lookUpBank(
    lookup: BankLookup,
    selected: Partial<Custom>,
  ): Promise<Custom | undefined> {
    const { BankPicker } = await import('./bank-picker');
    return this.overlays.openModal(BankPicker, { lookup, selected });
  }
}
