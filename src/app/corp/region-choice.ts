import { inject, Service } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { areasOf, type AreaPath } from '../shared/pickers/area/area';
import { CityPickerService } from '../shared/pickers/area/city-picker.service';

/** Where a corporation is registered, as its forms hold it. */
interface RegionFields {
  /** The names of the area. */
  region: FormControl<string>;
  cityInfo: FormControl<AreaPath>;
}

@Service()
export class RegionChoice {
  private readonly cityPicker = inject(CityPickerService);

  /** Lets the user pick a city (level 2) or also its district (3). */
  async chooseRegion({ region, cityInfo }: RegionFields, level: 2 | 3 = 3): Promise<void> {
    const chosen = await this.cityPicker.pickArea(cityInfo.value, level);
    if (!chosen) return;
    const names = areasOf(chosen).map(({ label }) => label);
    cityInfo.setValue(chosen);
    region.setValue(names.join(''));
    for (const control of [cityInfo, region]) control.markAsDirty();
  }
}
