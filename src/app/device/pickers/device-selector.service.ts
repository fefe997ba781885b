import { inject, Service } from '@angular/core';
import { Overlays } from '../../core/pages/overlays';
import type { Item } from '../../shared/pickers/item-single-picker';
import type { DeviceInfo } from '../../work/pickers/picker-records';
import type { BranchChoice } from './select-branch';
import type { CustomChoice } from './select-custom';

/**
 * Opens the pickers of the device archive. Each takes the present choice and resolves with the new
 * one, or undefined when the user cancels.
 */
@Service()
export class DeviceSelectorService {
  private readonly overlays = inject(Overlays);

  async createCustomSelector(
    selectCustom: Partial<CustomChoice> = {},
  ): Promise<Partial<CustomChoice> | undefined> {
    const { SelectCustom } = await import('./select-custom');
    return this.overlays.openModal(SelectCustom, { selectCustom });
  }

  async createBranchSelector(
    selectDevice: Partial<BranchChoice> = {},
  ): Promise<Partial<BranchChoice> | undefined> {
    const { SelectBranch } = await import('./select-branch');
    return this.overlays.openModal(SelectBranch, { selectDevice });
  }

  async createBrandSelector(selectDevice: DeviceInfo = {}): Promise<Item | undefined> {
    const { SelectBrand } = await import('./select-brand');
    return this.overlays.openModal(SelectBrand, { selectDevice });
  }

  /** Offers the small classes of the device's large one. */
  async createSmallClassSelector(selectDevice: DeviceInfo): Promise<Partial<Item> | undefined> {
    const { SelectClass } = await import('./select-class');
    return this.overlays.openModal(SelectClass, { selectDevice });
  }

  /** Offers the brands that make machines of the device's small class; gives the whole device. */
  async createModelSelector(selectedDevice: DeviceInfo): Promise<DeviceInfo | undefined> {
    const { SelectModel } = await import('./select-model');
    return this.overlays.openModal(SelectModel, { selectedDevice });
  }
}
