import { inject, Service } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { Overlays } from '../core/overlays';
import { areaCode, areasOf, type AreaPath } from '../shared/pickers/area/area';
import { CityPicker } from '../shared/pickers/area/city-picker';

/** Where a corporation is registered, as its forms hold it. */
interface RegionFields {
  /** The names of the area. */
  region: FormControl<string>;
  cityInfo: FormControl<AreaPath>;
}

@Service()
export class RegionChoice {
  private readonly overlays = inject(Overlays);

  /** Lets the user pick a city (level 2) or also its district (3). */
  async chooseRegion({ region, cityInfo }: RegionFields, level: 2 | 3 = 3): Promise<void> {
    const inputs = { code: areaCode(cityInfo.value), level };
    const options = { cssClass: 'modal-eighty-screen' };
    const chosen = await this.overlays.openModal(CityPicker, inputs, options);
    if (!chosen) return;
    cityInfo.setValue(chosen);
    const names = areasOf(chosen).map(({ label }) => label);
    region.setValue(names.join(''));
    region.markAsDirty();
  }
}
